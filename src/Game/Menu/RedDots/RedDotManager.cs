/*
 * Holds the rule for each red dot and answers whether it applies right now. IsOn looks the type up
 * in a static table and runs its condition against the current player data, so a change in that
 * data needs no notice to this class. RedDotMark objects register here, and UpdateDots makes those
 * that list a given type redraw at once. Only the list of marks and the arena flag belong to the
 * instance; the table is shared and complete before first use.
 */
namespace Eightfold;

/// <summary>Evaluates the conditions of the red dots in the menus. A new kind of dot needs only an entry in <see cref="Conditions"/>.</summary>
public sealed class RedDotManager : SceneSingleton<RedDotManager>
{
    /// <summary>
    /// Each entry is a delegate, so nothing is read until IsOn asks. Order within a condition
    /// matters: null and unlock checks come first and short-circuit what follows. TRAINING, for
    /// instance, needs a HeroId of 0 or more before IsFull is called, and ARENA_FULL_TICKET touches
    /// Instance only once the arena is unlocked.
    /// </summary>
    private static readonly Dictionary<NotificationType, Func<bool>> Conditions = new()
    {
        [NotificationType.MAIL_CHANGED] = () => DataAccountPlayer.PlayerMailbox?.HasNewMail() == true,
        [NotificationType.FRIEND_REQUEST] = () => DataAccountPlayer.PlayerFriendBox?.HasRequests() == true,
        [NotificationType.FRIEND_CAN_CLAIM_POINT] = () => DataAccountPlayer.PlayerFriendBox?.HasClaimablePoints() == true,
        [NotificationType.FRIEND_CAN_SEND_POINT] = () =>
            DataAccountPlayer.PlayerFriendBox is { } friends && (friends.NewFriendCount > 0 || friends.CanSendPoint()),
        [NotificationType.QUEST_COMPLETE] = () => DataAccountPlayer.PlayerQuest?.HasClaimableQuest() == true,
        [NotificationType.QUEST_LANDMARK_COMPLETE] = () => DailyQuestTrack.ClaimableChests.Count > 0,
        [NotificationType.ACHIEVEMENT_COMPLETE] = () => DataAccountPlayer.PlayerAchievement?.HasClaimableAchievement(AssetPaths.AchievementData.Get()!) == true,
        [NotificationType.MAP_STAR_REWARD] = CampaignExtensions.HasAnyUnclaimedStarReward,
        [NotificationType.DAILY_REWARD] = () => DataAccountPlayer.PlayerDailyLogin?.CanClaim == true,
        [NotificationType.INVENTORY_NEW_EQUIPMENT] = () => NewItemBadges.HasRedDots(InventoryTab.Equipment),
        [NotificationType.INVENTORY_CAN_EQUIP] = () => DataAccountPlayer.PlayerHeroes?.Heroes.Exists(ItemHelper.HasFillableSlot) == true,
        [NotificationType.INVENTORY_NEW_RUNE] = () => NewItemBadges.HasRedDots(InventoryTab.Rune),
        [NotificationType.INVENTORY_NEW_COSTUME] = () => NewItemBadges.HasRedDots(InventoryTab.Costume),
        [NotificationType.INVENTORY_NEW_CONSUMABLE] = () => NewItemBadges.HasRedDots(InventoryTab.Consumable),
        [NotificationType.HERO_FUNCTION] = () => HeroUpgradeBadge.HasUnseen() || NewItemBadges.HasNewCostumeForOwnHero(),
        [NotificationType.TRAINING] = () => DataAccountPlayer.PlayerCampaign?.PlayerTraining is { HeroId: >= 0 } training
            && Training.IsFull(training, DataAccountPlayer.Account.Info, DataAccountPlayer.Rules),
        [NotificationType.PET_EGG] = () => DataAccountPlayer.PlayerPets is { } pets
            && pets.PetEggs.Values.Any(static count => count > 0)
            && !pets.IsFull(DataAccountPlayer.Rules)
            && AssetPaths.FeatureRequirements.Get()!.IsActivated(FeatureType.PET),
        [NotificationType.CHAT_PRIVATE] = () => DataAccountPlayer.PlayerChatPrivate?.IsAllRead(NetworkController.ConnectionHandler?.PlayerId ?? 0) == false,
        [NotificationType.CHAT_PUBLIC] = () => DataAccountPlayer.PlayerChatPublic?.HasUnread == true,
        [NotificationType.GACHA_NEW_WEAPON] = () => ChestBadge.IsNeeded(1, 2),
        [NotificationType.GACHA_NEW_EQUIPMENT] = () => ChestBadge.IsNeeded(3, 4),
        [NotificationType.GACHA_NEW_RUNE] = () => ChestBadge.IsNeeded(5, 6),
        [NotificationType.VIP_CAN_CLAIM_FIRST_REWARD] = () => DataAccountPlayer.Account.Info.CanClaimAnyVipReward(),
        [NotificationType.VIP_IAA_CAN_CLAIM_FIRST_REWARD] = () => DataAccountPlayer.Account.Info.CanClaimAnyVipIAAReward(),
        [NotificationType.VIP_IAP_CAN_CLAIM_DAILY_REWARD] = () => DataAccountPlayer.Account.Info.CanClaimTodaysVipReward(),
        [NotificationType.DAILY_DUNGEON_GOLD] = () => CanEnterDungeon(DungeonType.Gold),
        [NotificationType.DAILY_DUNGEON_CRYSTAL] = () => CanEnterDungeon(DungeonType.Crystal),
        [NotificationType.DAILY_DUNGEON_ITEM] = () => CanEnterDungeon(DungeonType.Item),
        [NotificationType.ARENA_REVENGE] = () => IsArenaUnlocked && DataAccountPlayer.PlayerArena!.WasAttacked,
        [NotificationType.ARENA_FULL_TICKET] = () => IsArenaUnlocked && !Instance._hasVisitedArena && DataAccountPlayer.PlayerBasicInfo is { } info
            && info.GetMoney(MoneyType.PVPTicket) >= info.MaxArenaTickets(DataAccountPlayer.Rules),
        [NotificationType.ARENA_ACHIEVEMENT_COMPLETE] = () => IsArenaUnlocked && DataAccountPlayer.PlayerAchievement?.HasClaimableArenaAchievement() == true,
        [NotificationType.ARENA_CAN_WATCH_ADS] = () => IsArenaUnlocked && DataAccountPlayer.PlayerArena!.AdPacksToday == 0,
        [NotificationType.FLASH_SALE_3_CAN_WATCH_ADS_0] = () => HasFlashSaleOffer(0),
        [NotificationType.FLASH_SALE_3_CAN_WATCH_ADS_1] = () => HasFlashSaleOffer(1),
        [NotificationType.FLASH_SALE_3_CAN_WATCH_ADS_2] = () => HasFlashSaleOffer(2),
        [NotificationType.STARTER_PACK_2] = () => DataAccountPlayer.PlayerStarterPack2 is { } offer
            && !offer.PurchaseCounts.ContainsKey(1)
            && PackFamily.SelectableStarterPacks.IsOffered(PlayerContext.Local)
            && DataAccountPlayer.PlayerHeroes?.Heroes.Count < AssetPaths.HeroPacks.Get()!.Packs.Count,
        [NotificationType.FULL_SET_OFFER] = () =>
            DataAccountPlayer.PlayerFullSetOffer is { IsSeen: false } && PackFamily.FullSets.IsOffered(PlayerContext.Local),
        [NotificationType.STARTER_PACK_SKIN] = () => !DataAccountPlayer.Account.Get<PlayerStarterPackSkin>().IsSeen
            && PackFamily.StarterCostumes.IsOffered(PlayerContext.Local),
        [NotificationType.HERO_WEAPON_OFFER] = () => DataAccountPlayer.PlayerHeroWeaponOffer?.IsPopupPending == true,
        [NotificationType.STARTER_WEAPON_CHECK_IN_CAN_CLAIM] = () => DataAccountPlayer.PlayerStarterWeapon?.ClaimableStep(DataAccountPlayer.Rules) is not null,
    };

    /// <summary>
    /// Field initializers run before this body, so Conditions exists when the shop's dots are
    /// added. A shelf whose RedDot is null gets none.
    /// </summary>
    static RedDotManager()
    {
        // Each pass has its own shelf variable, so every lambda keeps its own shelf. Add throws if
        // a dot is already in the table, which would fail the type's initialization.
        foreach (var shelf in ShopTabContent.All.Values)
            if (shelf.RedDot is { } dot)
                Conditions.Add(dot, () => shelf.GetBadgeCount(PlayerContext.Local) > 0);
    }

    /// <summary>
    /// Marks to refresh in UpdateDots. IsOn doesn't depend on it, so conditions can be asked with
    /// no mark registered.
    /// </summary>
    private readonly List<RedDotMark> _dots = [];

    /// <summary>Whether the player has opened the arena since the scene was loaded. If so, full tickets show no dot any more.</summary>
    private bool _hasVisitedArena;

    /// <summary>
    /// Also guards against null: the conditions for revenge and ads use PlayerArena! right after
    /// it.
    /// </summary>
    private static bool IsArenaUnlocked => DataAccountPlayer.PlayerArena is not null && AssetPaths.FeatureRequirements.Get()!.IsActivated(FeatureType.ARENA);

    /// <summary>
    /// The enum's number is the key of the table row, so the two must agree; without a row the
    /// result is false.
    /// </summary>
    private static bool CanEnterDungeon(DungeonType dungeon) =>
        AssetPaths.DailyDungeonTable.Get()!.GetDailyDungeonData((int)dungeon) is { } row && DataAccountPlayer.Account.Info.CanAfford(row.Cost);

    /// <summary>Whether a group of the flash sale has a pack that the player hasn't seen yet, or one that is free for watching an ad.</summary>
    private static bool HasFlashSaleOffer(int groupIndex)
    {
        // Without offer data the right side isn't evaluated. Otherwise it names the group list and
        // rejects an index past its end: with 2 groups, index 1 passes and index 2 returns false.
        if (DataAccountPlayer.PlayerFlashSale3 is not { } offer || AssetPaths.ConfigFlashSale3Data.Get()!.Ids is var groups && groups.Count <= groupIndex)
            return false;
        var (player, sale) = (PlayerContext.Local, PackFamily.GroupedFlashSales);
        // Only packs now on sale to this player are considered. Before the offer is seen, a
        // remaining count of anything but 0 lights the dot; once seen, the pack must be claimable.
        return sale.Packs.OnSale(player)
            .Any(pack => pack.GroupId == groups[groupIndex] && (offer.IsSeen ? sale.IsClaimable(pack, player) : sale.RemainingPurchasesOf(pack, player) != 0));
    }

    /// <summary>
    /// TryGetValue makes an unknown type false, so a mark may list a type that has no condition.
    /// </summary>
    public static bool IsOn(NotificationType type) => Conditions.TryGetValue(type, out var condition) && condition();

    public void Register(RedDotMark dot) => _dots.Add(dot);

    /// <summary>
    /// Takes out one entry and does nothing if the mark isn't listed. A mark left behind would
    /// still be redrawn by UpdateDots.
    /// </summary>
    public void Unregister(RedDotMark dot) => _dots.Remove(dot);

    /// <summary>Updates the dots of this type at once, instead of at their next regular check.</summary>
    public void UpdateDots(NotificationType type)
    {
        // The type only selects marks; whether a dot is lit is left to its Show. The list must not
        // change during the loop, or the enumerator throws.
        foreach (var dot in _dots)
            if (dot.NotificationTypes.Contains(type))
                dot.Show();
    }

    protected override void OnCreated()
    {
        // HeroUpgradeBadge is static and feeds HERO_FUNCTION, so its state isn't tied to this
        // object's lifetime and is reset whenever a manager is created.
        HeroUpgradeBadge.Reset();
        // From here on ARENA_FULL_TICKET is false for this instance, however many tickets there
        // are; the other arena conditions ignore the flag.
        MenuSignals.ArenaOpened.Listen(this, () => _hasVisitedArena = true);
    }
}
