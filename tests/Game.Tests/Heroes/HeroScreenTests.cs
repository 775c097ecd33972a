/*
 * Exercises the hero screen through the menu scene: a test prepares the account, opens the screen
 * through MainMenuCanvas, clicks controls that it finds by their object path, and compares labels,
 * figure and panels with the account. The constructor fills the static DataAccountPlayer with one
 * hero of level 20 and otherwise fresh records. Tests that need money, a campaign result or a new
 * item add it themselves, and do so before the step that reads it. A few tests skip the screen and
 * check upgrade requests, refunds or the stat table directly.
 */
using System.Globalization;
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>The screen on which heroes are upgraded and dressed.</summary>
public sealed class HeroScreenTests : IDisposable
{
    /// <summary>
    /// The field initializer runs before the constructor body, so the scene already exists when the
    /// account is filled.
    /// </summary>
    private readonly MenuScene _scene = new();

    /// <summary>
    /// Looked up anew on every access, so it follows the account that the constructor has just
    /// assigned. It requires that hero 0 is owned.
    /// </summary>
    private static PlayerHero Hero => DataAccountPlayer.PlayerHeroes!.GetPlayerHero(0)!;

    private static Dictionary<MoneyType, long> Money => DataAccountPlayer.PlayerBasicInfo!.Money;

    public HeroScreenTests()
    {
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0) { Level = 20 }] };
        // Needs the hero from the line above, whose level is already set. The badge test for
        // skills makes no preparations of its own and relies on the state left here.
        Hero.LearnUnlockedSkills(SkillConfig.Instance);
        DataAccountPlayer.PlayerInventory = new PlayerInventory();
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign();
    }

    public void Dispose() => _scene.Dispose();

    /// <summary>The souls suffice for four of the ten levels.</summary>
    [Fact]
    public void TenfoldUpgradeStopsWhenMoneyRunsOut()
    {
        // The expected costs come from the same table that the game uses, so the test survives a
        // rebalancing. The souls are the sum for levels 1 to 4 plus one, which leaves a single
        // soul, too little for level 5. Gold is plentiful, so that souls are the limit.
        var levels = Enumerable.Range(1, 4).Select(level => AssetPaths.StatUpgradeData.Get()!.GetStatUpgradeData(StatType.PhysicalDamage, level)!).ToList();
        (Money[MoneyType.Gold], Money[MoneyType.SoulUpgrade]) = (1_000_000, levels.Sum(level => level.SoulCost.Value) + 1);
        var screen = MainMenuCanvas.Open<ModuleUICharacterScreen>(PanelType.CharacterSelectScreen)!;
        // No stat is selected first, so the test also relies on physical damage being preselected
        // when the screen opens.
        screen.Object.Child("statsPage/boardPlace/board/ways/tenButton")!.Get<Button>()!.Click();
        Assert.Equal(4, Hero.GetStatUpgradeLevel(StatType.PhysicalDamage));
        // Exactly one soul must remain. A failed fifth upgrade that still took money would show up
        // here.
        Assert.Equal((1_000_000 - levels.Sum(level => level.GoldCost.Value), 1), (Money[MoneyType.Gold], Money[MoneyType.SoulUpgrade]));
        // These requests bypass the button. With one soul left they must be refused by the request
        // itself, not just by the screen.
        for (var i = 0; i < 10; i++) HeroRequests.UpgradeStatHero(0, StatType.PhysicalDamage);
        Assert.Equal(4, Hero.GetStatUpgradeLevel(StatType.PhysicalDamage));
    }

    /// <summary>The announced increase has to match the displayed power before and after each upgrade, whatever is rounded.</summary>
    [Fact]
    public void UpgradeIncreasesPowerAsAnnounced()
    {
        (Money[MoneyType.Gold], Money[MoneyType.SoulUpgrade]) = (1_000_000, 1_000_000);
        var screen = MainMenuCanvas.Open<ModuleUICharacterScreen>(PanelType.CharacterSelectScreen)!;
        // Fifteen upgrades stay below the hero's level of 20, so the hero's level doesn't stop
        // them.
        for (var level = 0; level < 15; level++)
        {
            // Both numbers are read before the click, because the click changes the labels. If
            // 1,200 is shown with an increase of 35, the label has to say 1,235 afterwards.
            var (power, increase) = (Read("now"), Read("next"));
            screen.Object.Child("statsPage/boardPlace/board/ways/upgradeButton")!.Get<Button>()!.Click();
            Assert.Equal(power + increase, Read("now"));
        }

        // Takes the second active value row. NumberStyles.Any accepts a leading sign and group
        // separators, so that "+1,250" is read as 1250, and the invariant culture keeps this
        // independent of the machine's settings.
        int Read(string label) => int.Parse(MenuScene.FindActive<UpgradeValueRow>(screen.Object)[1].Object.Child($"words/{label}")!.Get<Text>()!.Content,
            NumberStyles.Any, CultureInfo.InvariantCulture);
    }

    /// <summary>At the maximum, a stat must not ask for a hero level that doesn't exist.</summary>
    [Fact]
    public void FullyUpgradedStatsShowNoRequirement()
    {
        // The number of configured levels is the highest hero level. Raising the stats to the same
        // number leaves no further level for which a requirement could be shown.
        Hero.Level = HeroLevelConfig.Of(0).Levels.Count;
        foreach (var stat in PlayerHero.UpgradableStats) Hero.StatUpgradeLevels[stat] = Hero.Level;
        var screen = MainMenuCanvas.Open<ModuleUICharacterScreen>(PanelType.CharacterSelectScreen)!;
        var stats = MenuScene.FindActive<AttributeUpgrade>(screen.Object);
        // Assert.All passes on an empty list, so the count has to be checked first.
        Assert.Equal(PlayerHero.UpgradableStats.Length, stats.Count);
        Assert.All(stats, stat => Assert.Equal("", stat.Object.Child("words/hint")!.Get<Text>()!.Content));
    }

    /// <summary>Players also click the name beside an icon.</summary>
    [Fact]
    public void NamesOfStatsAndSkillsAreClickable()
    {
        var screen = MainMenuCanvas.Open<ModuleUICharacterScreen>(PanelType.CharacterSelectScreen)!;
        foreach (var (tab, icons) in ((int, string)[])[(0, "statsPage/ring"), (1, "skillsPage/tree")])
        {
            screen.ClickTab(tab);
            _scene.Step(60);
            // Empty labels are left out because they have no visible text to click.
            var names = MenuScene.FindActive<Text>(screen.Object.Child(icons)!).FindAll(text => text.Name == "label" && text.Content != "");
            // Keeps the loop below from passing without having checked anything, for example after
            // a label was renamed.
            Assert.True(names.Count >= 5);
            foreach (var name in names)
            {
                // The alignment minus one is used as a direction: 0 leads to the left edge, 1 to
                // the centre and 2 to the right edge. For a label 200 wide, the value 2 gives 100,
                // and the factor below shortens it to 98, just inside the edge.
                var toTextEdge = new Vector2(((int)name.Align - 1) * name.Rect.Size.X / 2, 0);
                // The control hit at that point must be the very one that contains the label, not
                // a neighbour or something that covers it.
                Assert.Same(name.Object.GetInParents<Control>(), MenuScene.ControlAt(name, toTextEdge * 0.98f));
            }
        }
    }

    /// <summary>A level without an increase would cost souls and gold for nothing.</summary>
    [Fact]
    public void EveryStatLevelIncreasesTheBonus()
    {
        foreach (var stat in PlayerHero.UpgradableStats)
        {
            // Starting at zero means that level 1 has to bring a bonus too.
            var previousBonus = 0f;
            // The table has no explicit length here: the loop ends at the first level without a
            // row.
            for (var level = 1; AssetPaths.StatUpgradeData.Get()!.GetStatUpgradeData(stat, level) is { } row; level++)
            {
                Assert.True(row.TotalBonus > previousBonus, $"{stat} {level}");
                previousBonus = row.TotalBonus;
            }
            // Fails if a stat has no rows, in which case the loop above would have checked
            // nothing.
            Assert.True(previousBonus > 0);
        }
    }

    /// <summary>
    /// Compares what is left plus the refund with the starting amount, so the test needs no
    /// knowledge of single prices. Single() also demands that a refund consists of one currency:
    /// gold for skills, souls for stats.
    /// </summary>
    [Fact]
    public void ResetRefundsUpgradeCostsExactly()
    {
        (Money[MoneyType.Gold], Money[MoneyType.SoulUpgrade]) = (1_000_000, 1_000_000);
        // The pairs are the skill and the number of levels bought at once.
        foreach (var (skill, levels) in ((int, int)[])[(1, 7), (4, 3), (2, 5), (10, 2)]) Assert.True(HeroRequests.UpgradeSkillHero(0, skill, levels));
        // Only one of two passive skills can be learned, and no skill can exceed the hero's level.
        Assert.False(HeroRequests.UpgradeSkillHero(0, 3));
        // The 13 levels would come on top of the 7 bought above, too many for a hero of level 20.
        Assert.False(HeroRequests.UpgradeSkillHero(0, 1, levels: 13));
        // Checked after the two refused requests, so it also proves that they cost nothing.
        Assert.Equal(1_000_000, Money[MoneyType.Gold] + SkillGrowth.Refund(Hero, DataAccountPlayer.Rules).Single().Value);

        // Skill upgrades must not count as stat upgrades, or a stat reset would be offered with
        // nothing to refund.
        Assert.False(StatGrowth.HasUpgrades(Hero));
        Assert.True(HeroRequests.UpgradeStatHero(0, StatType.Health, levels: 6));
        Assert.True(HeroRequests.UpgradeStatHero(0, StatType.MagicResistance, levels: 2));
        Assert.Equal(1_000_000, Money[MoneyType.SoulUpgrade] + StatGrowth.Refund(Hero, DataAccountPlayer.Rules).Single().Value);
    }

    /// <summary>The player may have bought or sold the hero on another device. The costume selected for the previous hero belongs to that one.</summary>
    [Fact]
    public void PagesFollowReloadedAccount()
    {
        var screen = MainMenuCanvas.Open<ModuleUICharacterScreen>(PanelType.CharacterSelectScreen)!;
        screen.ClickTab(2);
        // Hero 3 isn't in the account yet, so the screen starts out with a hero that isn't owned.
        screen.OpenHero(3);
        // Gaining the hero comes first, then losing it, so that both directions are covered on the
        // same open screen.
        foreach (var isOwned in (bool[])[true, false])
        {
            if (isOwned) DataAccountPlayer.PlayerHeroes!.AddHero(new PlayerHero(3));
            else DataAccountPlayer.PlayerHeroes!.RemoveHero(3);
            // Posted after the change to the account, because the pages read the account when they
            // handle this signal.
            AccountSignals.PartsRequestAnswered.Post(new PlayerDataInbound());
            Assert.Equal((isOwned, !isOwned), (screen.Object.Child("clothesPage")!.ActiveSelf, screen.Object.Child("invitationPage")!.ActiveSelf));
            if (isOwned) Assert.Same(World.Assets.Get<SkeletonData>(HeroProfile.Of(3).NameKey), screen.Object.Child("stage/figure")!.Get<Skeleton>()!.Data);
        }
    }

    /// <summary>The screen opens with the hero of the home screen. After a visit to another screen, it shows the last viewed hero again.</summary>
    [Fact]
    public void ReturningPlayerSeesSelectedHero()
    {
        var screen = MainMenuCanvas.Open<ModuleUICharacterScreen>(PanelType.CharacterSelectScreen)!;
        var heroNames = new List<string>();
        RecordHeroName();
        screen.OpenHero(1);
        RecordHeroName();
        // The shop panel has to be added to the scene before it can be opened.
        _scene.AddTestPanel(PanelType.ShopScreen);
        _scene.Panels.OpenInPlace(PanelType.ShopScreen);
        _scene.Panels.CloseCurrent();
        RecordHeroName();
        screen.Close();
        // The names are still read from the first screen variable, so the test relies on the same
        // screen object being opened again.
        MainMenuCanvas.Open(PanelType.CharacterSelectScreen);
        RecordHeroName();
        // The four entries stand for opening, choosing hero 1, returning from the shop, and
        // reopening after a close. Only the close makes the screen forget hero 1.
        Assert.Equal([Name(0), Name(1), Name(1), Name(0)], heroNames);

        void RecordHeroName() => heroNames.Add(screen.Object.Child("header/heroName")!.Get<Text>()!.Content);
        static string Name(int hero) => HeroProfile.Of(hero).GetLocalizedName().ToUpper();
    }

    /// <summary>Any hero can be tried out. Afterwards, the game only offers heroes that the player has unlocked in the campaign.</summary>
    [Fact]
    public void HeroIsOfferedAfterTryoutOnceUnlocked()
    {
        var screen = MainMenuCanvas.Open<ModuleUICharacterScreen>(PanelType.CharacterSelectScreen)!;
        // The campaign is still empty here, so the request must leave the player on this screen
        // without a dialog.
        screen.OnOpened(HubRequest.OpenHeroes, 3);
        Assert.Equal(PanelType.CharacterSelectScreen, _scene.Panels.CurrentPanel);
        // Marks the quest that hero 3's pack names as its condition. Its number is read from the
        // pack, so the test doesn't depend on which quest that is.
        DataAccountPlayer.PlayerCampaign!.QuestMasks[HeroPacks.Find(3, DataAccountPlayer.Rules)!.Condition.ConditionValue] = 1;
        screen.OnOpened(HubRequest.OpenHeroes, 3);
        Assert.Equal(PanelType.Dialog, _scene.Panels.CurrentPanel);
    }

    /// <summary>The player may want to buy the costume now.</summary>
    [Fact]
    public void WardrobeSelectsCostumeAfterTryout()
    {
        var costumeId = PresetHeroes.GetRandomCostumeId(heroId: 0);
        // Has to happen before OnOpened, which takes the costume to show from this tryout.
        BattleParameters.Instance.PrepareCostumeTryout(heroId: 0, costumeId);
        var screen = MainMenuCanvas.Open<ModuleUICharacterScreen>(PanelType.CharacterSelectScreen)!;
        screen.OnOpened(HubRequest.OpenHeroes, 0);
        // The test clicks no tab, so finding exactly one active wardrobe also proves that the
        // screen has switched to the costumes by itself.
        Assert.Equal(costumeId, MenuScene.FindActive<Wardrobe>(screen.Object).Single().PreviewHero!.CostumeId);
    }

    /// <summary>A hero that the player doesn't have wears a random costume, which changes only when another hero was selected.</summary>
    [Fact]
    public void PressingSelectedHeroAgainKeepsCostume()
    {
        var screen = MainMenuCanvas.Open<ModuleUICharacterScreen>(PanelType.CharacterSelectScreen)!;
        var figure = screen.Object.Child("stage/figure")!.Get<Skeleton>()!;
        // Skeleton and glow are kept as a pair, so that a change in either counts as another look.
        var looks = new HashSet<(SkeletonData?, Color?)>();
        // A random choice could hit the same costume again by chance. Twelve presses make it
        // unlikely that a new choice goes unnoticed.
        for (var i = 0; i < 12; i++)
        {
            MenuScene.FindActive<HeroListRow>(screen.Object).Find(row => row.HeroId == 1)!.Object.Get<Button>()!.Click();
            looks.Add((figure.Data, figure.Glow));
        }
        Assert.Single(looks);
    }

    /// <summary>Players visit the shop to get the money for an upgrade or costume.</summary>
    [Fact]
    public void ReturningPlayerSeesSelectedSkillAndCostume()
    {
        _scene.AddTestPanel(PanelType.ShopScreen);
        var screen = MainMenuCanvas.Open<ModuleUICharacterScreen>(PanelType.CharacterSelectScreen)!;
        screen.ClickTab(1);
        // Uses the third skill because the page preselects the first, so a lost selection would
        // show a different title.
        screen.Object.Child("skillsPage/tree/third")!.Get<SkillTreeNode>()!.Button.Click();
        var skill = GetSkillTitle();
        VisitShopAndReturn();
        Assert.Equal(skill, GetSkillTitle());

        screen.ClickTab(2);
        var equippedLook = GetAppearance();
        MenuScene.FindActive<WardrobeCell>(screen.Object.Child("clothesPage/rail/costumes")!)[^1].Object.Get<Button>()!.Click();
        var previewedLook = GetAppearance();
        // Without this difference, the comparison after the shop visit would prove nothing.
        Assert.NotEqual(equippedLook, previewedLook);
        VisitShopAndReturn();
        Assert.Equal(previewedLook, GetAppearance());
        // Leaving the costume tab has to drop the preview and show what the hero really wears.
        screen.ClickTab(0);
        Assert.Equal(equippedLook, GetAppearance());

        void VisitShopAndReturn()
        {
            _scene.Panels.OpenInPlace(PanelType.ShopScreen);
            _scene.Panels.CloseCurrent();
        }

        string GetSkillTitle() => screen.Object.Child("skillsPage/boardPlace/board/head/title")!.Get<Text>()!.Content;
        (SkeletonData?, Color?) GetAppearance() => screen.Object.Child("stage/figure")!.Get<Skeleton>() is { } figure ? (figure.Data, figure.Glow) : default;
    }

    /// <summary>The home screen shows a badge for new costumes too.</summary>
    [Fact]
    public void NewCostumeBadgeDisappearsOnCostumeTab()
    {
        // Added before the screen opens, so that the badge is already due on opening.
        ResourcesUtil.Instance.AddResource(new Resource(ResourceType.Costume, 100, 1));
        var screen = MainMenuCanvas.Open<ModuleUICharacterScreen>(PanelType.CharacterSelectScreen)!;
        var badge = screen.Object.Child("tabs/clothesTab/badge")!;
        // Checks the tab's badge together with the underlying state, which has to be cleared as
        // well, or a badge would come back elsewhere.
        Assert.Equal((true, true), (badge.ActiveSelf, NewItemBadges.HasRedDots(InventoryTab.Costume)));
        screen.ClickTab(2);
        Assert.Equal((false, false), (badge.ActiveSelf, NewItemBadges.HasRedDots(InventoryTab.Costume)));
    }

    /// <summary>
    /// The badge is checked before each click, so it has to survive until the fourth skill is
    /// opened. The board must stay open after each press, even the first one, which hits the
    /// preselected skill.
    /// </summary>
    [Fact]
    public void NewSkillBadgeDisappearsAfterAllWereOpened()
    {
        var screen = MainMenuCanvas.Open<ModuleUICharacterScreen>(PanelType.CharacterSelectScreen)!;
        screen.ClickTab(1);
        foreach (var skill in (string[])["first", "second", "third", "fourth"])
        {
            Assert.True(screen.Object.Child("tabs/skillsTab/badge")!.ActiveSelf);
            screen.Object.Child($"skillsPage/tree/{skill}")!.Get<SkillTreeNode>()!.Button.Click();
            Assert.True(screen.Object.Child("skillsPage/boardPlace/board")!.IsActive);
        }
        Assert.False(screen.Object.Child("tabs/skillsTab/badge")!.ActiveSelf);
    }

    /// <summary>The page opens with the first skill. Players press it to upgrade it, and need its details then.</summary>
    [Fact]
    public void OnlySecondPressClosesPreselectedSkill()
    {
        Hero.NewSkillIds.Clear();
        var screen = MainMenuCanvas.Open<ModuleUICharacterScreen>(PanelType.CharacterSelectScreen)!;
        screen.ClickTab(1);
        // The expected states after three presses: the first keeps the board open, the second
        // closes it, the third opens it again.
        foreach (var isOpen in (bool[])[true, false, true])
        {
            screen.Object.Child("skillsPage/tree/first")!.Get<SkillTreeNode>()!.Button.Click();
            Assert.Equal(isOpen, screen.Object.Child("skillsPage/boardPlace/board")!.IsActive);
        }
    }

    /// <summary>New weapons and costumes play an animation. A costume brings its own weapon, so that a new weapon plays none then.</summary>
    [Fact]
    public void NewWeaponOrCostumePlaysAnimation()
    {
        var screen = MainMenuCanvas.Open<ModuleUICharacterScreen>(PanelType.CharacterSelectScreen)!;
        var figure = screen.Object.Child("stage/figure")!;
        Assert.Equal("show_weapon", ChangeAndGetAnimation(weapon: 1001, skin: -1));
        // Gives the running animation time to end, so that the next result comes from the new
        // weapon and isn't left over.
        _scene.Step(150);
        Assert.Equal("show_weapon", ChangeAndGetAnimation(weapon: 1002, skin: -1));
        // Showing the same weapon again must not interrupt the animation that is still playing.
        Assert.Equal("show_weapon", ChangeAndGetAnimation(weapon: 1002, skin: -1));
        Assert.Equal("appear", ChangeAndGetAnimation(weapon: 1002, skin: 100));
        _scene.Step(150);
        // The weapon has changed but the costume hasn't, so the figure stays in its idle
        // animation.
        Assert.Equal("home", ChangeAndGetAnimation(weapon: 1003, skin: 100));

        string ChangeAndGetAnimation(int weapon, int skin)
        {
            // A new hero object is passed every time, so the figure has to compare weapon and
            // costume ids to notice a change.
            figure.Get<UiHeroFigure>()!.Show(
                0, previewHero: new PlayerHero(0) { CostumeId = skin, Equipment = { [(int)EquipmentType.Weapon] = new EquipmentPiece { Id = weapon } } });
            return figure.Get<Skeleton>()!.CurrentAnimation(0);
        }
    }
}
