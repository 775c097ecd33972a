/*
 * Checks which notification badges come on after a single change to the account. The constructor
 * fills the static DataAccountPlayer with a base account at a set server time; each theory row
 * then supplies an action that changes this account, and the test compares the badges that came on
 * with the expected list. A second theory asks HeroHelper about the badges of single skills, and a
 * fact checks the seen mark of an offer that is installed anew. As the account is static, an
 * action relies on the constructor having run for the same test.
 */
using static Eightfold.NotificationType;

namespace Eightfold.Tests;

/// <summary>Which notification badges light up for which state of the account.</summary>
public sealed class NotificationBadgeTests : IDisposable
{
    /// <summary>
    /// The rows are timed against this value: a sale that starts at Now has just begun, and a
    /// purchase at Now - 10 already lies in the past.
    /// </summary>
    private const long Now = 1_000_000;

    /// <summary>
    /// A field initializer runs before the constructor body, so the world exists before the account
    /// is filled.
    /// </summary>
    private readonly GameWorld _world = new();

    public NotificationBadgeTests()
    {
        GameManager.SetServerTime(Now);
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { Level = 30 };
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0) { Level = 4 }] };
        DataAccountPlayer.PlayerHeroes.Heroes[0].LearnUnlockedSkills(SkillConfig.Instance);
        // An id in NewSkillIds is enough for a skill badge, as the end of
        // SkillHasBadgeWhileItCanBeUpgraded shows. Learning the skills first and clearing the list
        // afterwards leaves the hero with learned skills that don't count as new.
        DataAccountPlayer.PlayerHeroes.Heroes[0].NewSkillIds.Clear();
        DataAccountPlayer.ServerFeatureManager.ServerFeatures = [new ServerFeature { FeatureId = FeatureType.ARENA, State = ServerFeatureState.OPEN }];
    }

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// The actions are only stored here and run inside the test, after the base account is in
    /// place. The expected badges must stand in ascending order of their enum values, because they
    /// are compared as a sequence.
    /// </summary>
    public static TheoryData<string, Action, NotificationType[]> AccountStates => new()
    {
        { "a letter came", () => DataAccountPlayer.PlayerMailbox = new PlayerMailbox { HasUnfetchedMail = true }, [MAIL_CHANGED] },
        { "somebody wants to be a friend", () => DataAccountPlayer.PlayerFriendBox = new PlayerFriendBox { HasNewRequest = true }, [FRIEND_REQUEST] },
        { "a friend sent a point", () => DataAccountPlayer.PlayerFriendBox = new PlayerFriendBox { HasNewPoint = true }, [FRIEND_CAN_CLAIM_POINT] },
        { "somebody speaks at the fire", () => DataAccountPlayer.PlayerChatPublic = new PlayerChatPublic { HasUnread = true }, [CHAT_PUBLIC] },
        { "a quest is done", () => DataAccountPlayer.PlayerQuest = new PlayerQuest { HasNewlyCompleted = true }, [QUEST_COMPLETE] },
        { "a gift of the day", () => DataAccountPlayer.PlayerDailyLogin = new PlayerDailyLogin { HasUnclaimedReward = true }, [DAILY_REWARD] },
        { "gold for a skill", () => DataAccountPlayer.PlayerBasicInfo!.Money[MoneyType.Gold] = 100_000, [HERO_FUNCTION] },
        {
            "a helm for an empty place",
            () => DataAccountPlayer.PlayerInventory = new PlayerInventory { Equipments = [new EquipmentPiece { UId = 2, Id = 1002 }] }, [INVENTORY_CAN_EQUIP]
        },
        { "a new rune", () => AddNewRune(ownedCount: 1), [INVENTORY_NEW_RUNE] },
        { "a new rune that was sold at once", () => AddNewRune(ownedCount: 0), [] },
        { "a new costume", () => AddNewCostume(heroId: 0), [INVENTORY_NEW_COSTUME, HERO_FUNCTION] },
        { "a new costume for a hero whom the player doesn't have", () => AddNewCostume(heroId: 7), [INVENTORY_NEW_COSTUME] },
        { "fragments for a costume", () => AddCostumeFragments(isOwned: false), [INVENTORY_NEW_CONSUMABLE] },
        { "fragments for a costume that the player has", () => AddCostumeFragments(isOwned: true), [] },
        { "a ticket", () => DataAccountPlayer.PlayerBasicInfo!.Money[MoneyType.DungeonGoldTicket] = 1, [DAILY_DUNGEON_GOLD] },
        { "somebody came into the arena", () => DataAccountPlayer.PlayerArena = new PlayerArena { WasAttacked = true, AdPacksToday = 1 }, [ARENA_REVENGE] },
        { "a sale begins", () => DataAccountPlayer.PlayerFlashSale3 = new PlayerFlashSale3 { StartTimes = { [1] = Now } }, [FLASH_SALE_3_CAN_WATCH_ADS_0] },
        {
            "a sale was seen, but not its gift", () => DataAccountPlayer.PlayerFlashSale3 = new PlayerFlashSale3 { StartTimes = { [1] = Now }, IsSeen = true },
            [FLASH_SALE_3_CAN_WATCH_ADS_0]
        },
        { "a weapon for a new hero", () => DataAccountPlayer.PlayerHeroWeaponOffer = new PlayerHeroWeaponOffer { IsPopupPending = true }, [HERO_WEAPON_OFFER] },
        {
            "a day of the first weapon", () => DataAccountPlayer.PlayerStarterWeapon = new PlayerStarterWeapon { IsBought = true, PurchaseTime = Now - 10 },
            [STARTER_WEAPON_CHECK_IN_CAN_CLAIM]
        },
    };

    [Theory]
    [MemberData(nameof(AccountStates))]
    public void EachAccountStateLightsItsBadges(string state, Action enterState, NotificationType[] expected)
    {
        // Badges that are already on are subtracted later, so a row names only what its action
        // adds. A badge that goes off isn't noticed.
        var previousBadges = GetActiveNotifications();
        enterState();
        // Order and length both count, so an empty expected list passes only if nothing new came
        // on. The message names the badges that did.
        Assert.True(expected.SequenceEqual(GetActiveNotifications().Except(previousBadges)),
            $"{state}: {string.Join(", ", GetActiveNotifications().Except(previousBadges))}");
    }

    /// <summary>A skill can't exceed its hero's level, and only one of two passive skills can be learned.</summary>
    [Theory]
    [InlineData(4, 3, 0, true, false)]
    [InlineData(3, 3, 0, false, false)]
    [InlineData(60, 60, 0, false, true)]
    [InlineData(61, 60, 0, false, true)]
    [InlineData(60, 60, 1, false, false)]
    public void SkillHasBadgeWhileItCanBeUpgraded(int heroLevel, int activeSkillLevel, int passiveSkillLevel, bool hasActiveBadge, bool hasPassiveBadge)
    {
        var (hero, row) = (DataAccountPlayer.PlayerHeroes!.Heroes[0], SkillConfig.Instance.Rows[0]);
        DataAccountPlayer.PlayerBasicInfo!.Money[MoneyType.Gold] = 10_000_000;
        (hero.Level, hero.LevelsBySkill[row.ActiveSkillId], hero.LevelsBySkill[row.FirstPassiveId]) = (heroLevel, activeSkillLevel, passiveSkillLevel);
        // A skill at 3 has a badge under a hero at 4, but not under a hero at 3. A skill at 60 has
        // none even under a hero at 61, so the hero's level isn't the only limit. The second
        // passive skill has its badge at hero level 60 while the first is at 0, and loses it once
        // the first is at 1.
        Assert.Equal((hasActiveBadge, hasPassiveBadge),
            (HeroHelper.NeedsSkillBadge(hero, row.ActiveSkillId), HeroHelper.NeedsSkillBadge(hero, row.SecondPassiveId)));
        // A new skill has a badge even in the rows where the same skill had none a moment ago,
        // whatever the levels are.
        hero.NewSkillIds.Add(row.ActiveSkillId);
        Assert.True(HeroHelper.NeedsSkillBadge(hero, row.ActiveSkillId));
    }

    /// <summary>The account is loaded again after a lost connection.</summary>
    [Fact]
    public void FullSetOfferStaysSeenWhenAccountIsReloaded()
    {
        PlayerLocalData.Instance.MarkOfferSeen(PanelType.FullSetOffer);
        var offer = new PlayerFullSetOffer();
        // The test never sets IsSeen on the new offer itself. The mark was made in the local data,
        // so it has to be there before Install runs.
        PlayerDataBlock.Of(PlayerDataType.FULL_SET_OFFER)!.Install(offer);
        Assert.True(offer.IsSeen);
    }

    /// <summary>
    /// The owned count goes into the bag before the rune is announced as new. With a count of 0 the
    /// announcement meets a bag without the rune, and no badge is expected.
    /// </summary>
    private static void AddNewRune(int ownedCount)
    {
        (DataAccountPlayer.PlayerInventory = new PlayerInventory()).Change(ResourceType.Rune, 1001, ownedCount);
        NewItemBadges.Add(new Resource(ResourceType.Rune, 1001, 1));
    }

    /// <summary>
    /// Takes the first configured costume that belongs to the hero, and throws if there is none.
    /// The account owns hero 0 but not hero 7, which is why only the former also lights
    /// HERO_FUNCTION.
    /// </summary>
    private static void AddNewCostume(int heroId)
    {
        DataAccountPlayer.PlayerInventory = new PlayerInventory();
        ResourcesUtil.Instance.AddResource(ResourceType.Costume, AssetPaths.Costumes.Get()!.All.First(costume => costume.RequiredHeroId == heroId).Id, 1);
    }

    /// <summary>
    /// The fragments and the costume share the id 100, so the second change makes the player own
    /// the very costume that the fragments are for.
    /// </summary>
    private static void AddCostumeFragments(bool isOwned)
    {
        var bag = DataAccountPlayer.PlayerInventory = new PlayerInventory();
        bag.Change(ResourceType.CostumeFragment, 100, 1000);
        if (isOwned) bag.Change(ResourceType.Costume, 100, 1);
    }

    /// <summary>
    /// Enum.GetValues returns the values in ascending order and repeats a value that has several
    /// names, hence Distinct.
    /// </summary>
    private static List<NotificationType> GetActiveNotifications() => [.. Enum.GetValues<NotificationType>().Distinct().Where(RedDotManager.IsOn)];
}
