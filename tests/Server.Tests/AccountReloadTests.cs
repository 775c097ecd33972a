/*
 * Opens account panels of the client against a test server, changes the account on the server,
 * requests the data again and checks what the open panels show. ShownPanels says how a panel is
 * opened, and Open, Reload and WaitForServer step the game until requests are answered. One test
 * compares texts and scroll positions as sets of strings, another watches the opacity of animated
 * groups. The last two cover mail that arises during a reload and a forge whose piece is gone.
 * Changes made with ChangeAccount reach the client through FetchAccount or Reload, so the order of
 * these calls matters.
 */
using System.Text.RegularExpressions;

namespace Eightfold.Server.Tests;

/// <summary>The client reloads the account after each reconnect, whatever panel is open.</summary>
public sealed partial class AccountReloadTests : HubTestBase
{
    /// <summary>Panels that show something of the account. Those that open with parameters have a method for it.</summary>
    private static readonly Dictionary<PanelType, Action?> ShownPanels = new()
    {
        [PanelType.CampaignScreen] = null, [PanelType.WorldMapScreen] = null, [PanelType.HeroLandScreenVidevu] = null,
        [PanelType.CharacterSelectScreen] = null, [PanelType.EquipmentScreen] = null, [PanelType.PetInventoryScreen] = null,
        [PanelType.PlayerProfile] = null, [PanelType.QuestScreen] = null, [PanelType.MailScreen] = null, [PanelType.FriendScreen] = null,
        [PanelType.DailyReward] = null, [PanelType.AdRewardSeries] = null, [PanelType.VipSystem] = null, [PanelType.ShopScreen] = null,
        [PanelType.GachaPanel] = null, [PanelType.DailyDungeonScreen] = null, [PanelType.TowerScreen] = null, [PanelType.ArenaScreen] = null,
        [PanelType.ArenaRankRewards] = null, [PanelType.SurvivalScreen] = null, [PanelType.Survival2Screen] = null,
        [PanelType.StarterWeaponOffer] = null, [PanelType.DailyEnhanceOffer] = null, [PanelType.SkipAdsOffer] = null,
        [PanelType.RewardListPopup] = ArenaTickets.Offer,
        [PanelType.DungeonTicketAd] = () => ModuleUIAdsDungeon.Offer(DungeonBattles.Find((int)DungeonType.Gold, PlayerContext.Local)!),
        [PanelType.SwitchHero] = () => ModuleUISwitchHero.Open(TypeMode.PVPMode),
        [PanelType.StageInfoPopup] = () => MainMenuCanvas.Open<StageDetailsPopup>(PanelType.StageInfoPopup)!.Show(CampaignConfig.FirstStageId),
        [PanelType.TrainingPopup] = () => MainMenuCanvas.Open<ModuleUITraining>(PanelType.TrainingPopup)!.ShowStage(CampaignConfig.FirstStageId),
        [PanelType.RewardStarPopup] = () => MainMenuCanvas.Open<ModuleUIRewardStar>(PanelType.RewardStarPopup)!
            .Show(Land.Campaign, CampaignHelper.GetFullMapId(1, DifficultyLevel.Normal), maxStars: 30),
        [PanelType.HeroLandBonusRewards] = () => MainMenuCanvas.Open<ModuleHeroBoostBonusRewardPopup>(PanelType.HeroLandBonusRewards)!
            .Show(Land.HeroLands[0], "forest"),
        [PanelType.HeroLandPacks] = () => MainMenuCanvas.Open<LandPacksPopup>(PanelType.HeroLandPacks)!.Show(Land.HeroLands[0], "forest"),
        [PanelType.PetDetailPanel] = () => MainMenuCanvas.Open<ModulePanelDetailPet>(PanelType.PetDetailPanel)!.Show(FirstPet, isOwn: true),
        [PanelType.PetEquipPopup] = () => ModuleUIPetEquipPopup.Open(FirstPet),
        [PanelType.PetEnhancePanel] = () => ModulePanelEnhancePet.Open(FirstPet),
        [PanelType.AwakenItemPanel] = () => ForgeScreen.Open(ForgeMode.Awaken, DataAccountPlayer.PlayerInventory!.Equipments[0]),
        [PanelType.RuneFusionPanel] = () => ForgeScreen.Open(ForgeMode.FuseRunes),
    };

    /// <summary>
    /// Looked up at each use, so a panel opened after a reload gets the pet from the data the
    /// client holds then. The account needs at least one unassigned pet.
    /// </summary>
    private static Pet FirstPet => DataAccountPlayer.PlayerPets!.UnassignedPets[0];

    private static PanelManager Panels => MainMenuCanvas.Instance!.Panels;

    /// <summary>
    /// Compares each panel after a reload with the same panel opened again. A reload without changes has to leave the
    /// panel as it is.
    /// </summary>
    [Fact]
    public void OpenPanelsFollowTheReloadedAccount()
    {
        // TimePattern recognizes relative times by the English word "ago", so the texts have to be
        // English.
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        ChangeAccount(account =>
        {
            new SampleProgress(Server, account).Fill();
            FeatureUnlocker.UnlockAll(Server, account);
        });
        FetchAccount();
        var problems = new List<string>();
        foreach (var type in ShownPanels.Keys)
        {
            Open(type);
            // The start positions are kept because the comparison with a newly opened panel
            // includes scroll positions. The views are then moved to the middle, where a reload
            // that resets them becomes visible.
            var views = FindIn<ScrollView>(Panels.GetOpenPanel(type)!.Object).ConvertAll(view => (View: view, Start: view.Position));
            foreach (var (view, _) in views) view.ScrollTo(view.MaxPosition / 2);
            Game.Step();
            var original = GetState(type);
            Reload();
            // Except yields the entries that are new after the reload. A changed text is one of
            // them, while a text that has merely disappeared isn't reported.
            problems.AddRange(GetState(type).Except(original).Select(text => $"{type} changes without a reason: {text}"));
            // A newly opened panel begins at these positions, so the open one has to return there
            // before its state is compared with it.
            foreach (var (view, start) in views) view.ScrollTo(start);

            ChangeAccount(Improve);
            Reload();
            var updated = GetState(type);
            Panels.CloseAllAndOpen(PanelType.MainScreen);
            // Destroying the closed panel forces Open to build it anew. Otherwise the panel that
            // went through the reload could be compared with itself.
            Panels.FindCreatedPanel(type)!.Object.Destroy();
            Game.Step();
            Open(type);
            // The new panel is the reference: what it shows and the reloaded one didn't is
            // reported.
            problems.AddRange(GetState(type).Except(updated).Select(text => $"{type} doesn't show {text}"));
        }
        Assert.True(problems.Count == 0, string.Join('\n', problems));
    }

    [Fact]
    public void ReloadRepeatsNoEntranceAnimation()
    {
        ChangeAccount(account => new SampleProgress(Server, account).Fill());
        FetchAccount();
        var problems = new List<string>();
        foreach (var type in ShownPanels.Keys.Append(PanelType.FullSetOffer))
        {
            // FullSetOffer isn't in ShownPanels, and GetValueOrDefault gives null for it as for
            // entries without a method. Both are opened by their type alone.
            if (ShownPanels.GetValueOrDefault(type) is { } open) open();
            else MainMenuCanvas.Open(type);
            var panel = Panels.GetOpenPanel(type)!;
            if (panel.OrNull() is ModuleUIFriendScreen friends) friends.ToggleRemovalMode();
            WaitForServer();
            // Gives entrance animations 90 frames to finish. Groups that aren't fully opaque by
            // then are left out, since their opacity would prove nothing.
            Game.Step(90);
            var visibleGroups = FindIn<ShowHideAnimation>(panel.Object).Select(entrance => entrance.Object.Get<UiGroup>()!).Where(group => group.Alpha == 1).ToList();
            // Called directly, without new data from the server. An entrance that starts again has
            // an opacity below 1 one frame later, while groups that the reload has hidden are
            // ignored.
            panel.OnAccountReloaded();
            Game.Step();
            problems.AddRange(visibleGroups.Where(group => group.IsActive && group.Alpha < 1).Select(group => group.Object.Path));
            Panels.CloseAllAndOpen(PanelType.MainScreen);
        }
        Assert.Equal([], problems);
    }

    /// <summary>The requested data forfeits an interrupted arena fight. Only then does the last season end, with its reward by mail.</summary>
    [Fact]
    public void MailThatIsSentDuringTheReloadIsShown()
    {
        ChangeAccount(account =>
        {
            // The journal is set one season back with an interrupted fight, so the reload has both
            // a forfeit and a season end to settle. The fight also needs an opponent, which is
            // taken from the leaderboard.
            var journal = account.Get<ArenaJournal>();
            (journal.Season, journal.IsInterrupted) = (journal.Season - 1, true);
            journal.CurrentOpponent = Server.ArenaLeaderboard.FindOpponents(account, account.Get<PlayerArena>().Elo, 1)[0];
        });
        Reload();
        MainMenuCanvas.Open(PanelType.MailScreen);
        // Waits for the mail instead of checking once, because it may reach the client after the
        // answers to the reload.
        Game.StepUntil(() => DataAccountPlayer.PlayerMailbox!.GeneralMails.Exists(mail => mail.SubjectKey == "mail_arena"));
    }

    /// <summary>A restarted server may have fallen back to data from before the player got the piece.</summary>
    [Fact]
    public void ForgeClosesWhenItsPieceIsLost()
    {
        // The AwakenItemPanel entry opens the first piece of equipment, so the player must own
        // one.
        ChangeAccount(account => Server.Rewards.Grant(account, [new Resource(ResourceType.Equipment, 2003, 1)]));
        FetchAccount();
        Open(PanelType.AwakenItemPanel);
        // This empties the bag on the server. The open forge still holds the piece until the
        // reload brings the new inventory.
        ChangeAccount(account => account.Bag.Equipments.Clear());
        Reload();
        Assert.Null(Panels.GetOpenPanel(PanelType.AwakenItemPanel));
        Assert.Empty(Game.LoggedProblems);
    }

    /// <summary>
    /// Entries without a method are opened by type. The type must be a key of ShownPanels, or the
    /// indexer throws.
    /// </summary>
    private void Open(PanelType type)
    {
        (ShownPanels[type] ?? (() => MainMenuCanvas.Open(type)))();
        WaitForServer();
    }

    /// <summary>
    /// Requests the data that the start scene requires, without interrupting the connection.
    /// </summary>
    private void Reload()
    {
        AccountDataHandler.RequestParts(StartScene.RequiredData);
        WaitForServer();
    }

    /// <summary>
    /// An idle queue means that the requests are answered. The four frames after it leave the
    /// panels time to react.
    /// </summary>
    private void WaitForServer()
    {
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Game.Step(4);
    }

    /// <summary>Returns the texts and scroll positions of a panel.</summary>
    private static HashSet<string> GetState(PanelType type) =>
    [
        .. FindIn<Text>(Panels.FindCreatedPanel(type)!.Object)
            .Where(text => text.Object.GetInParents<KeyHint>() == null)
            .Select(text => $"{text.Object.Path}: {TimePattern().Replace(text.Content, "time")}"),
        .. FindIn<ScrollView>(Panels.FindCreatedPanel(type)!.Object).Select(view => $"{view.Object.Path}: {view.Position}"),
    ];

    /// <summary>
    /// Changes values behind the shown panels, so that a panel that misses the reload shows
    /// something outdated. It runs once for each panel on the same account, so the changes have to
    /// work repeatedly: they either add up or switch back and forth.
    /// </summary>
    private void Improve(Account account)
    {
        // The keys are copied first, so that the loop doesn't run over a collection it is
        // changing.
        foreach (var currency in account.Info.Money.Keys.ToList()) account.Info.Money[currency] += 7;
        foreach (var hero in account.Heroes.Heroes) hero.Level++;
        foreach (var pet in account.Pets.UnassignedPets) pet.Level++;
        foreach (var rune in account.Bag.Runes.Keys.ToList()) account.Bag.Runes[rune]++;
        var campaign = account.Get<PlayerCampaign>();
        // Flips a single bit of the mask, so any value changes: 7 becomes 3, and the next call
        // makes it 7 again.
        foreach (var stage in campaign.QuestMasks.Keys.ToList()) campaign.QuestMasks[stage] ^= 4;
        account.Get<PlayerDailyLogin>().ClaimedCount++;
        var dungeons = account.Get<PlayerDailyDungeon>();
        // Switches between 0 and 1, which needs one of these as the value before. Adding instead
        // would let the count grow with each panel.
        dungeons.AdTicketsToday[(int)DungeonType.Gold] = 1 - dungeons.GetAdTicketsToday((int)DungeonType.Gold);
        account.Get<PlayerArena>().AdTicketsToday++;
        var (weapon, enhanceOffer) = (account.Get<PlayerStarterWeapon>(), account.Get<PlayerDailyEnhanceOffer>());
        (weapon.IsBought, weapon.PurchaseTime) = (!weapon.IsBought, Server.Now);
        account.Get<PlayerSkipAdOffer>().Add(1, days: 7);
        var land = SeasonFeature.LandOf(account, Land.HeroLands[0]);
        // A missing count reads as 0 and becomes 1, and the next call sets it back to 0.
        land.PurchaseCounts[1] = 1 - land.PurchaseCounts.GetValueOrDefault(1);
        enhanceOffer.PurchaseCounts[1] = 1 - enhanceOffer.PurchaseCounts.GetValueOrDefault(1);
        Server.Mails.Send(account, new PlayerMail { SubjectKey = "mail_no_room", ContentKey = "mail_no_room_content", SenderName = "Eightfold" });
    }

    /// <summary>Remaining times change while the test runs.</summary>
    [GeneratedRegex(@"\d+:\d\d(:\d\d)?|\d+ ?[a-z]+ ago")]
    private static partial Regex TimePattern();
}
