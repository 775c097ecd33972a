/*
 * Decides which red dots are lit. A static table maps each notification type to a condition that
 * is evaluated anew on every IsOn call, so no result is stored that could go stale.
 * ObjectNotification components register while they are active and poll IsOn every half second;
 * OnNotification refreshes the registered ones in between. The instance holds only that list and
 * one flag about the arena, which the full-ticket condition reads through Instance.
 */
namespace Eightfold;

/// <summary>Evaluates the conditions of the red dots in the menus. A new kind of dot needs only an entry in this table.</summary>
public sealed class NotificationManager : SingletonMono<NotificationManager>
{
    /// <summary>
    /// Conditions run at each poll, so they should stay cheap and free of side effects. Comparing a
    /// nullable result with true or false makes missing player data read as no dot: CHAT_PRIVATE
    /// tests for false, so a null chat doesn't count as unread. In STARTER_PACK_2, a null hero
    /// count likewise makes the less-than comparison false.
    /// </summary>
    private static readonly Dictionary<NotificationType, Func<bool>> Conditions = new()
    {
        [NotificationType.MAIL_CHANGED] = () => DataAccountPlayer.PlayerMailbox?.IsHaveNewMail() == true,
        [NotificationType.FRIEND_REQUEST] = () => DataAccountPlayer.PlayerFriendBox?.IsHaveAnyRequest() == true,
        [NotificationType.FRIEND_CAN_CLAIM_POINT] = () => DataAccountPlayer.PlayerFriendBox?.IsHaveAnyPoint() == true,
        [NotificationType.FRIEND_CAN_SEND_POINT] = () => DataAccountPlayer.PlayerFriendBox is { } friends && (friends.NewFriends > 0 || friends.CanSendPoint()),
        [NotificationType.QUEST_COMPLETE] = () => DataAccountPlayer.PlayerQuest?.IsHaveReadyClaim() == true,
        [NotificationType.QUEST_LANDMARK_COMPLETE] = () => QuestRoad.Ready is not null,
        [NotificationType.ACHIEVEMENT_COMPLETE] = () => DataAccountPlayer.PlayerAchievement?.IsHaveReadyClaim() == true,
        [NotificationType.MAP_STAR_REWARD] = OwnCampaign.GetIsNewStarRewardAll,
        [NotificationType.DAILY_REWARD] = () => DataAccountPlayer.PlayerDailyLogin?.CanClaim == true,
        [NotificationType.INVENTORY_NEW_EQUIPMENT] = () => NewItemMarks.IsAnyIn(InventoryTab.Equipment),
        [NotificationType.INVENTORY_CAN_EQUIP] = () => DataAccountPlayer.PlayerHeroes?.Heroes.Exists(ItemHelper.HasFreePlace) == true,
        [NotificationType.INVENTORY_NEW_RUNE] = () => NewItemMarks.IsAnyIn(InventoryTab.Rune),
        [NotificationType.INVENTORY_NEW_COSTUME] = () => NewItemMarks.IsAnyIn(InventoryTab.Costume),
        [NotificationType.INVENTORY_NEW_CONSUMABLE] = () => NewItemMarks.IsAnyIn(InventoryTab.Consumable),
        [NotificationType.HERO_FUNCTION] = GrowthNews.Find,
        [NotificationType.TRAINING] = () => DataAccountPlayer.PlayerCampaign?.PlayerTraining is { HeroId: >= 0 } training
            && Training.IsFull(training, DataAccountPlayer.Own.Info, DataAccountPlayer.Rules),
        [NotificationType.PET_EGG] = () => DataAccountPlayer.PlayerPets is { } pets
            && pets.PetEggs.Values.Any(static count => count > 0)
            && !pets.IsFull(DataAccountPlayer.Rules)
            && Loaders.FeatureRequiredConfigAsset.Get()!.CanPlay(FeatureType.PET),
        [NotificationType.CHAT_PRIVATE] = () => DataAccountPlayer.PlayerChatPrivate?.IsRead(NetworkController.ConnectionHandler?.PlayerId ?? 0) == false,
        [NotificationType.CHAT_PUBLIC] = () => DataAccountPlayer.PlayerChatPublic?.IsNofi == true,
        [NotificationType.GACHA_NEW_WEAPON] = () => ChestNews.IsAnyFor(1, 2),
        [NotificationType.GACHA_NEW_EQUIPMENT] = () => ChestNews.IsAnyFor(3, 4),
        [NotificationType.GACHA_NEW_RUNE] = () => ChestNews.IsAnyFor(5, 6),
        [NotificationType.VIP_CAN_CLAIM_FIRST_REWARD] = () => DataAccountPlayer.Own.Info.CanClaimAnyVipReward(),
        [NotificationType.VIP_IAA_CAN_CLAIM_FIRST_REWARD] = () => DataAccountPlayer.Own.Info.CanClaimAnyVipIAAReward(),
        [NotificationType.VIP_IAP_CAN_CLAIM_DAILY_REWARD] = () => DataAccountPlayer.Own.Info.CanClaimAnyVipIAPDailyReward(),
        [NotificationType.DAILY_DUNGEON_GOLD] = () => HasTicketFor(DungeonTab.Gold),
        [NotificationType.DAILY_DUNGEON_CRYSTAL] = () => HasTicketFor(DungeonTab.Crystal),
        [NotificationType.DAILY_DUNGEON_ITEM] = () => HasTicketFor(DungeonTab.Item),
        [NotificationType.ARENA_REVENGE] = () => InArena && DataAccountPlayer.PlayerArena!.IsAttacked,
        [NotificationType.ARENA_FULL_TICKET] = () => InArena && !Instance._knowsTickets && DataAccountPlayer.PlayerBasicInfo is { } info
            && info.GetMoney(MoneyType.PVPTicket) >= info.MaxTickets(DataAccountPlayer.Rules),
        [NotificationType.ARENA_ACHIEVEMENT_COMPLETE] = () => InArena && DataAccountPlayer.PlayerAchievement?.IsHaveAchievementReadyClaim() == true,
        [NotificationType.ARENA_CAN_WATCH_ADS] = () => InArena && DataAccountPlayer.PlayerArena!.AdPacksToday == 0,
        [NotificationType.FLASH_SALE_3_CAN_WATCH_ADS_0] = () => IsSaleCalling(0),
        [NotificationType.FLASH_SALE_3_CAN_WATCH_ADS_1] = () => IsSaleCalling(1),
        [NotificationType.FLASH_SALE_3_CAN_WATCH_ADS_2] = () => IsSaleCalling(2),
        [NotificationType.STARTER_PACK_2] = () => DataAccountPlayer.PlayerStarterPack2 is { } offer
            && !offer.BoughtIds.ContainsKey(1)
            && PurchaseFamily.StarterPacks2.IsOffered(PlayerContext.Local)
            && DataAccountPlayer.PlayerHeroes?.Heroes.Count < Loaders.InAppPurchaseHero.Get()!.Packs.Count,
        [NotificationType.FULL_SET_OFFER] = () =>
            DataAccountPlayer.PlayerFullSetOffer is { IsShown: false } && PurchaseFamily.FullSets.IsOffered(PlayerContext.Local),
        [NotificationType.STARTER_PACK_SKIN] = () => !DataAccountPlayer.Own.Get<PlayerStarterPackSkin>().IsShown
            && PurchaseFamily.StarterSkins.IsOffered(PlayerContext.Local),
        [NotificationType.HERO_WEAPON_OFFER] = () => DataAccountPlayer.PlayerHeroWeaponOffer?.ShowPopup == true,
        [NotificationType.STARTER_WEAPON_CHECK_IN_CAN_CLAIM] = () => DataAccountPlayer.PlayerStarterWeapon?.ClaimableStep(DataAccountPlayer.Rules) is not null,
    };

    /// <summary>
    /// Runs once, after the table's initializer and before the first use of the class, so IsOn
    /// already knows the shelves' dots. Add throws on a key that exists, so a shelf's dot must be
    /// neither in the table above nor shared with another shelf; a failure here would make the
    /// whole type unusable.
    /// </summary>
    static NotificationManager()
    {
        foreach (var shelf in ShopShelf.All.Values)
            if (shelf.Dot is { } dot)
                Conditions.Add(dot, () => shelf.WaitingFor(PlayerContext.Local) > 0);
    }

    private readonly List<ObjectNotification> _dots = [];

    /// <summary>Whether the player has opened the arena since the scene was loaded. If so, full tickets show no dot any more.</summary>
    private bool _knowsTickets;

    /// <summary>
    /// Arena conditions test this first, because its null check is what permits their PlayerArena!
    /// access.
    /// </summary>
    private static bool InArena => DataAccountPlayer.PlayerArena is not null && Loaders.FeatureRequiredConfigAsset.Get()!.CanPlay(FeatureType.ARENA);

    /// <summary>
    /// A dungeon without a row in the data shows no dot; otherwise the player must be able to pay
    /// the row's cost.
    /// </summary>
    private static bool HasTicketFor(DungeonTab dungeon) =>
        Loaders.DataDailyDungeon.Get()!.GetDailyDungeonData((int)dungeon) is { } row && DataAccountPlayer.Own.Info.IsEnough(row.Cost);

    /// <summary>Whether a group of the flash sale has a pack that the player hasn't seen yet, or one that is free for watching an ad.</summary>
    private static bool IsSaleCalling(int place)
    {
        // The var pattern always matches and only names the list, so groups is assigned whenever
        // this line doesn't return. With two groups, place 2 returns false, which keeps the index
        // below in range.
        if (DataAccountPlayer.PlayerFlashSale3 is not { } offer || Loaders.ConfigFlashSale3Data.Get()!.Ids is var groups && groups.Count <= place) return false;
        var (player, sale) = (PlayerContext.Local, PurchaseFamily.FlashSales3);
        // Until the offer has been shown, any pack of the group with purchases remaining is
        // enough. Afterwards only a claimable one counts, so the dot goes out after a look unless
        // something can be claimed.
        return sale.Packs.OnSale(player)
            .Any(pack => pack.Group == groups[place] && (offer.HadShown ? sale.IsClaimable(pack, player) : sale.RemainingOf(pack, player) != 0));
    }

    /// <summary>
    /// A type without an entry is simply off, not an error.
    /// </summary>
    public static bool IsOn(NotificationType type) => Conditions.TryGetValue(type, out var condition) && condition();

    /// <summary>
    /// There is no check for duplicates, and Forget removes one entry, so calls must be paired as
    /// ObjectNotification does on activation and deactivation.
    /// </summary>
    public void Register(ObjectNotification dot) => _dots.Add(dot);

    public void Forget(ObjectNotification dot) => _dots.Remove(dot);

    /// <summary>Updates the dots of this type at once, instead of at their next regular check.</summary>
    public void OnNotification(NotificationType type)
    {
        // Show re-evaluates everything the dot stands for, so it can stay lit for another reason.
        // Nothing in this loop may register or forget a dot, as changing the list during foreach
        // throws.
        foreach (var dot in _dots)
            if (dot.NotifyList.Contains(type))
                dot.Show();
    }

    protected override void OnCreated()
    {
        GrowthNews.Forget();
        // Nothing sets the flag back; only a new manager starts with false. The dot itself goes
        // out at its next check, as no update is triggered here.
        MenuSignals.OpenArenaScreen.Listen(this, () => _knowsTickets = true);
    }
}
