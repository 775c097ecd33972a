/*
 * Drives the hero screen through its buttons and tabs, and compares what it shows with the
 * player's data. The constructor fills the static DataAccountPlayer with a hero of level 20, an
 * empty inventory and an empty campaign; each test then adds the money or items that it needs.
 * Some tests call HeroInteractsHandler directly to check the rules behind the buttons. Child paths
 * such as "header/heroName" are part of the contract: renaming an object in the layout breaks the
 * tests.
 */
namespace Eightfold.Tests;

/// <summary>The screen on which heroes are upgraded and dressed.</summary>
public sealed class HallTests : IDisposable
{
    private readonly MenuScene _scene = new();

    /// <summary>
    /// Looked up anew on each access, so it follows the account data. It can't be used before the
    /// constructor has set PlayerHeroes.
    /// </summary>
    private static PlayerHero Hero => DataAccountPlayer.PlayerHeroes!.GetPlayerHero(0)!;

    private static Dictionary<MoneyType, long> Money => DataAccountPlayer.PlayerBasicInfo!.Money;

    /// <summary>
    /// The scene already exists here, since field initialisers run before the constructor's body.
    /// The heroes must be set before LearnSkills, which reaches its hero through them.
    /// </summary>
    public HallTests()
    {
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0) { Level = 20 }] };
        Hero.LearnSkills(SkillConfig.Instance);
        DataAccountPlayer.PlayerInventory = new PlayerInventory();
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign();
    }

    public void Dispose() => _scene.Dispose();

    /// <summary>The souls suffice for four of the ten levels.</summary>
    [Fact]
    public void TenUpgradesStopAtTheLastCoin()
    {
        // The souls for levels 1 to 4 and one more. The spare one shows that the remainder is left
        // alone instead of being spent on part of level 5.
        var levels = Enumerable.Range(1, 4).Select(level => Loaders.StatUpgradeData.Get()!.GetStatUpgradeData(StatType.PhysicalDamage, level)!).ToList();
        (Money[MoneyType.Gold], Money[MoneyType.SoulUpgrade]) = (1_000_000, levels.Sum(level => level.SoulUpgrade.Value) + 1);
        var hall = MainMenuCanvas.Open<ModuleUICharacterScreen>(MainMenuPanelType.CharacterSelectScreen)!;
        hall.Object.Child("statsPage/boardPlace/board/ways/tenButton")!.Get<Button>()!.Click();
        Assert.Equal(4, Hero.GetStatsUpgradeLevel(StatType.PhysicalDamage));
        // Gold is plentiful, so souls are what ends the upgrades. Both are charged for exactly the
        // four levels gained.
        Assert.Equal((1_000_000 - levels.Sum(level => level.CoinUpgrade.Value), 1), (Money[MoneyType.Gold], Money[MoneyType.SoulUpgrade]));
        // Past the button, the handler itself must refuse too: ten more attempts with one soul
        // change nothing.
        for (var i = 0; i < 10; i++) HeroInteractsHandler.UpgradeStatHero(0, StatType.PhysicalDamage);
        Assert.Equal(4, Hero.GetStatsUpgradeLevel(StatType.PhysicalDamage));
    }

    /// <summary>At the maximum, a stat must not ask for a hero level that doesn't exist.</summary>
    [Fact]
    public void WhoIsFullyGrownNeedsNoFurtherLevel()
    {
        // The highest level is the number of rows in the hero's level table, and each stat is
        // raised to that same level.
        Hero.Level = DataLevelConfig.Of(0).DataLevel.Count;
        foreach (var stat in PlayerHero.UpgradableStats) Hero.StatsUpgrade[stat] = Hero.Level;
        var hall = MainMenuCanvas.Open<ModuleUICharacterScreen>(MainMenuPanelType.CharacterSelectScreen)!;
        var stats = MenuScene.Seen<AttributeUpgrade>(hall.Object);
        // Assert.All passes on an empty list, so the count makes sure that the stats are really on
        // display.
        Assert.Equal(PlayerHero.UpgradableStats.Length, stats.Count);
        Assert.All(stats, stat => Assert.Equal("", stat.Object.Child("words/hint")!.Get<Text>()!.Content));
    }

    /// <summary>A level without an increase would cost souls and gold for nothing.</summary>
    [Fact]
    public void EachLevelOfAStatBringsSomething()
    {
        foreach (var stat in PlayerHero.UpgradableStats)
        {
            var before = 0f;
            // Runs until a level has no row. Starting from 0, each bonus must be higher than the
            // one before, so the first level must bring something as well.
            for (var level = 1; Loaders.StatUpgradeData.Get()!.GetStatUpgradeData(stat, level) is { } row; level++)
            {
                Assert.True(row.BonusStat > before, $"{stat} {level}");
                before = row.BonusStat;
            }
            // Fails for a stat without any rows, for which the loop above wouldn't run at all.
            Assert.True(before > 0);
        }
    }

    [Fact]
    public void WhatIsForgottenIsPaidBackExactly()
    {
        (Money[MoneyType.Gold], Money[MoneyType.SoulUpgrade]) = (1_000_000, 1_000_000);
        foreach (var (skill, levels) in ((int, int)[])[(1, 7), (4, 3), (2, 5), (10, 2)]) Assert.True(HeroInteractsHandler.UpgradeSkillHero(0, skill, levels));
        // Only one of two passive skills can be learned, and no skill can exceed the hero's level.
        Assert.False(HeroInteractsHandler.UpgradeSkillHero(0, 3));
        Assert.False(HeroInteractsHandler.UpgradeSkillHero(0, 1, levels: 13));
        // What is left plus the refund must give the initial sum. This also shows that the two
        // refused upgrades cost nothing.
        Assert.Equal(1_000_000, Money[MoneyType.Gold] + SkillGrowth.Refund(Hero, DataAccountPlayer.Rules).Single().Value);

        // Makes sure that the refund below stems from these two upgrades alone.
        Assert.False(StatGrowth.HasUpgrades(Hero));
        Assert.True(HeroInteractsHandler.UpgradeStatHero(0, StatType.Health, levels: 6));
        Assert.True(HeroInteractsHandler.UpgradeStatHero(0, StatType.MagicResistance, levels: 2));
        // Single holds the refund to one entry, the souls. The gold that stat levels cost as well
        // isn't among it.
        Assert.Equal(1_000_000, Money[MoneyType.SoulUpgrade] + StatGrowth.Refund(Hero, DataAccountPlayer.Rules).Single().Value);
    }

    /// <summary>The screen opens with the hero of the home screen. After a visit to another screen, it shows the last viewed hero again.</summary>
    [Fact]
    public void WhoComesBackSeesTheHeroThatHeLeft()
    {
        // The names are read from the same hall object throughout, even after it was closed and
        // opened again.
        var hall = MainMenuCanvas.Open<ModuleUICharacterScreen>(MainMenuPanelType.CharacterSelectScreen)!;
        var seen = new List<string>();
        RecordHeroName();
        hall.OpenHero(1);
        RecordHeroName();
        _scene.Prepare(MainMenuPanelType.ShopScreen);
        _scene.Panels.OpenPopupAndCloseParent(MainMenuPanelType.ShopScreen);
        _scene.Panels.CloseCurrentPopupAndOpenOrigin();
        RecordHeroName();
        // Closing ends the visit, so the next opening starts with hero 0 again. Leaving for the
        // shop doesn't count as closing: hero 1 is still there on return.
        hall.Close();
        MainMenuCanvas.Open(MainMenuPanelType.CharacterSelectScreen);
        RecordHeroName();
        Assert.Equal([Name(0), Name(1), Name(1), Name(0)], seen);

        void RecordHeroName() => seen.Add(hall.Object.Child("header/heroName")!.Get<Text>()!.Content);
        static string Name(int hero) => HeroBannerInfo.Of(hero).GetHeroNameLocalized().ToUpper();
    }

    /// <summary>Any hero can be tried out. Afterwards, the game only offers heroes that the player has unlocked in the campaign.</summary>
    [Fact]
    public void OnlyWhomOneHasMetIsOfferedAfterHisTrial()
    {
        var hall = MainMenuCanvas.Open<ModuleUICharacterScreen>(MainMenuPanelType.CharacterSelectScreen)!;
        // The campaign is empty, so hero 3 isn't unlocked yet and no offer covers the screen.
        hall.OnOpened(HubRequest.OpenHeroFunction, 3);
        Assert.Equal(MainMenuPanelType.CharacterSelectScreen, _scene.Panels.CurrentWindow);
        // Marks the stage that unlocks hero 3 as played. The same request now ends with the offer
        // in a notification.
        DataAccountPlayer.PlayerCampaign!.QuestMasks[HeroPacks.Of(3, DataAccountPlayer.Rules)!.Condition.ConditionValue] = 1;
        hall.OnOpened(HubRequest.OpenHeroFunction, 3);
        Assert.Equal(MainMenuPanelType.Notification, _scene.Panels.CurrentWindow);
    }

    /// <summary>Players visit the shop to get the money for an upgrade or costume.</summary>
    [Fact]
    public void WhoComesBackGoesOnWithTheSkillOrTheCostumeThatHeLookedAt()
    {
        _scene.Prepare(MainMenuPanelType.ShopScreen);
        var hall = MainMenuCanvas.Open<ModuleUICharacterScreen>(MainMenuPanelType.CharacterSelectScreen)!;
        hall.ClickTab(1);
        // Picks a skill other than the first, so that a screen that falls back to its initial
        // choice would be noticed.
        hall.Object.Child("skillsPage/tree/third")!.Get<ItemSkillUI>()!.Button.Click();
        var skill = GetSkillTitle();
        VisitShopAndReturn();
        Assert.Equal(skill, GetSkillTitle());

        hall.ClickTab(2);
        var own = GetAppearance();
        // The last costume on the rail. It is tried on, not bought, so only the screen remembers
        // it.
        MenuScene.Seen<WardrobeCell>(hall.Object.Child("clothesPage/rail/costumes")!)[^1].Object.Get<Button>()!.Click();
        var tried = GetAppearance();
        // Without this difference, the comparisons after the shop visit would prove nothing.
        Assert.NotEqual(own, tried);
        VisitShopAndReturn();
        Assert.Equal(tried, GetAppearance());
        // Leaving the clothes tab ends the trial, and the figure wears its own costume again.
        hall.ClickTab(0);
        Assert.Equal(own, GetAppearance());

        void VisitShopAndReturn()
        {
            _scene.Panels.OpenPopupAndCloseParent(MainMenuPanelType.ShopScreen);
            _scene.Panels.CloseCurrentPopupAndOpenOrigin();
        }

        string GetSkillTitle() => hall.Object.Child("skillsPage/boardPlace/board/head/title")!.Get<Text>()!.Content;
        (SkeletonData?, Color?) GetAppearance() => hall.Object.Child("stage/figure")!.Get<Skeleton>() is { } figure ? (figure.Data, figure.Glow) : default;
    }

    /// <summary>The home screen shows a badge for new costumes too.</summary>
    [Fact]
    public void ANewCostumeIsNewsUntilItsHeroShowsHisClothes()
    {
        // Added before the screen opens. Opening it isn't enough to clear the mark, as the hall
        // starts on another tab.
        ResourcesUtil.Instance.AddResource(new Resource(TypeResources.Costume, 100, 1));
        var hall = MainMenuCanvas.Open<ModuleUICharacterScreen>(MainMenuPanelType.CharacterSelectScreen)!;
        var dot = hall.Object.Child("tabs/clothesTab/badge")!;
        Assert.Equal((true, true), (dot.ActiveSelf, NewItemBadges.HasNewItems(InventoryTab.Costume)));
        // Showing the clothes clears both the badge on the tab and the state behind it, which
        // other screens ask for.
        hall.ClickTab(2);
        Assert.Equal((false, false), (dot.ActiveSelf, NewItemBadges.HasNewItems(InventoryTab.Costume)));
    }

    [Fact]
    public void WhoeverPressesAllNewSkillsReadsThemAndIsRidOfTheMark()
    {
        var hall = MainMenuCanvas.Open<ModuleUICharacterScreen>(MainMenuPanelType.CharacterSelectScreen)!;
        hall.ClickTab(1);
        foreach (var skill in (string[])["first", "second", "third", "fourth"])
        {
            // Checked before each press, so the badge has to outlast the first three skills and go
            // out with the fourth.
            Assert.True(hall.Object.Child("tabs/skillsTab/badge")!.ActiveSelf);
            hall.Object.Child($"skillsPage/tree/{skill}")!.Get<ItemSkillUI>()!.Button.Click();
            Assert.True(hall.Object.Child("skillsPage/boardPlace/board")!.IsActive);
        }
        Assert.False(hall.Object.Child("tabs/skillsTab/badge")!.ActiveSelf);
    }

    /// <summary>New weapons and costumes play an animation. A costume brings its own weapon, so that a new weapon plays none then.</summary>
    [Fact]
    public void WhatIsNewIsShownOff()
    {
        var hall = MainMenuCanvas.Open<ModuleUICharacterScreen>(MainMenuPanelType.CharacterSelectScreen)!;
        var figure = hall.Object.Child("stage/figure")!;
        Assert.Equal("show_weapon", ChangeAndGetAnimation(weapon: 1001, skin: -1));
        // Lets the animation run out, so that the next result can't be a leftover of this one.
        _scene.Step(150);
        Assert.Equal("show_weapon", ChangeAndGetAnimation(weapon: 1002, skin: -1));
        // The same weapon again, without a step in between: showing the hero anew must not cut off
        // the animation that is still playing.
        Assert.Equal("show_weapon", ChangeAndGetAnimation(weapon: 1002, skin: -1));
        // A new costume, by contrast, takes over at once, even from a running weapon animation.
        Assert.Equal("appear", ChangeAndGetAnimation(weapon: 1002, skin: 100));
        _scene.Step(150);
        // The weapon is new but the costume is the same, so the figure stays in its resting
        // animation.
        Assert.Equal("home", ChangeAndGetAnimation(weapon: 1003, skin: 100));

        string ChangeAndGetAnimation(int weapon, int skin)
        {
            // Passes a hero made for the preview, so the account's hero stays unchanged. What
            // counts as new is judged against what the figure showed last, which is why the order
            // of these calls matters.
            figure.Get<SkinGraphicUIPlayer>()!.Show(
                0, previewHero: new PlayerHero(0) { Skin = skin, Equipment = { [(int)EquipmentType.Weapon] = new PlayerEquipment { Id = weapon } } });
            return figure.Get<Skeleton>()!.CurrentAnimation(0);
        }
    }
}
