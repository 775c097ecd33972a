namespace Eightfold;

/// <summary>What waits for the player, read from the account, and the dots that say so. A new kind of dot is a line here.</summary>
public sealed class NotificationManager : SingletonMono<NotificationManager>
{
    private static readonly Dictionary<NotificationType, Func<bool>> Conditions = new()
    {
        [NotificationType.MAIL_CHANGED] = () => DataAccountPlayer.PlayerMailbox?.IsHaveNewMail() == true,
        [NotificationType.FRIEND_REQUEST] = () => DataAccountPlayer.PlayerFriendBox?.IsHaveAnyRequest() == true,
        [NotificationType.FRIEND_CAN_CLAIM_POINT] = () => DataAccountPlayer.PlayerFriendBox?.IsHaveAnyPoint() == true,
        [NotificationType.FRIEND_CAN_SEND_POINT] = () => DataAccountPlayer.PlayerFriendBox is { } friends && (friends.NewFriend > 0 || friends.CanSendAnyOne()),
        [NotificationType.QUEST_COMPLETE] = () => DataAccountPlayer.PlayerQuest?.IsHaveReadyClaim() == true || QuestRoad.Ready is not null,
        [NotificationType.ACHIEVEMENT_COMPLETE] = () => DataAccountPlayer.PlayerAchievement?.IsHaveReadyClaim() == true,
        [NotificationType.MAP_STAR_REWARD] = CampaignHelper.GetIsNewStarRewardAll,
        [NotificationType.DAILY_REWARD] = () => DataAccountPlayer.PlayerDailyLogin?.CanClaim == true,
        [NotificationType.INVENTORY_NEW_EQUIPMENT] = () => NewItemMarks.IsAnyIn(InventoryTab.Equipment),
        [NotificationType.INVENTORY_CAN_EQUIP] = () => DataAccountPlayer.PlayerHeroes?.GetFormation(TypeMode.PVEMode).Exists(HasEmptyPlace) == true,
        [NotificationType.INVENTORY_NEW_RUNE] = () => NewItemMarks.IsAnyIn(InventoryTab.Rune),
        [NotificationType.INVENTORY_NEW_COSTUME] = () => NewItemMarks.IsAnyIn(InventoryTab.Costume),
        [NotificationType.INVENTORY_NEW_CONSUMABLE] = () => NewItemMarks.IsAnyIn(InventoryTab.Consumable),
        [NotificationType.HERO_FUNCTION] = () => DataAccountPlayer.PlayerHeroes?.GetFormation(TypeMode.PVEMode).Exists(HeroHelper.IsNotifyNews) == true,
        [NotificationType.TRAINING] = () => DataAccountPlayer.PlayerCampaign?.PlayerTraining is { HeroId: >= 0 } training
            && Training.IsFull(training, DataAccountPlayer.PlayerBasicInfo!, DataAccountPlayer.Rules),
        [NotificationType.PET_EGG] = () => DataAccountPlayer.PlayerPets?.PetEggs.Values.Any(static count => count > 0) == true
            && Loaders.FeatureRequiredConfigAsset.Get()!.CanPlay(FeatureType.PET),
        [NotificationType.CHAT_PRIVATE] = () => DataAccountPlayer.PlayerChatPrivate?.IsRead(NetworkController.ConnectionHandler?.PlayerId ?? 0) == false,
        [NotificationType.GACHA_NEW_WEAPON] = () => ChestNews.IsAnyFor(1, 2),
        [NotificationType.GACHA_NEW_EQUIPMENT] = () => ChestNews.IsAnyFor(3, 4),
        [NotificationType.GACHA_NEW_RUNE] = () => ChestNews.IsAnyFor(5, 6),
        [NotificationType.VIP_CAN_CLAIM_FIRST_REWARD] = () => DataAccountPlayer.PlayerBasicInfo?.CanClaimAnyVipReward() == true,
        [NotificationType.VIP_IAA_CAN_CLAIM_FIRST_REWARD] = () => DataAccountPlayer.PlayerBasicInfo?.CanClaimAnyVipIAAReward() == true,
        [NotificationType.VIP_IAP_CAN_CLAIM_DAILY_REWARD] = () => DataAccountPlayer.PlayerBasicInfo?.CanClaimAnyVipIAPDailyReward() == true,
        [NotificationType.DAILY_DUNGEON_GOLD] = () => HasTicketFor(DungeonTab.Gold),
        [NotificationType.DAILY_DUNGEON_CRYSTAL] = () => HasTicketFor(DungeonTab.Crystal),
        [NotificationType.DAILY_DUNGEON_ITEM] = () => HasTicketFor(DungeonTab.Item),
        [NotificationType.ARENA_REVENGE] = () => InArena && DataAccountPlayer.PlayerArena!.IsAttacked,
        [NotificationType.ARENA_FULL_TICKET] = () => InArena && DataAccountPlayer.PlayerBasicInfo is { } info
            && info.GetMoney(MoneyType.PVPTicket) >= info.MaxTickets(DataAccountPlayer.Rules),
        [NotificationType.ARENA_ACHIEVEMENT_COMPLETE] = () => InArena && DataAccountPlayer.PlayerAchievement?.IsHaveAchievementReadyClaim() == true,
        [NotificationType.ARENA_CAN_WATCH_ADS] = () => InArena && DataAccountPlayer.PlayerArena!.AdsShopDaily == 0,
    };

    static NotificationManager()
    {
        foreach (var shelf in ShopShelf.All.Values)
            if (shelf.Dot is { } dot)
                Conditions.Add(dot, () => shelf.WaitingFor(Buyer.Player) > 0);
    }

    private readonly List<ObjectNotification> _dots = [];

    private static bool InArena => DataAccountPlayer.PlayerArena is not null && Loaders.FeatureRequiredConfigAsset.Get()!.CanPlay(FeatureType.ARENA);

    private static bool HasTicketFor(DungeonTab dungeon) => DataAccountPlayer.PlayerBasicInfo is { } info
        && Loaders.DataDailyDungeon.Get()!.GetDailyDungeonData((int)dungeon) is { } row && info.IsEnough(row.Cost);

    /// <summary>Something in the bag would fill it.</summary>
    private static bool HasEmptyPlace(PlayerHero hero)
    {
        for (var place = EquipmentType.Weapon; place < EquipmentType.Skin; place++)
            if (hero.GetCurrentEquipment((int)place) is null && ItemHelper.HasEquipableItem(hero.HeroId, place)) return true;
        return false;
    }

    public static bool IsOn(NotificationType type) => Conditions.TryGetValue(type, out var condition) && condition();

    public void Register(ObjectNotification dot) => _dots.Add(dot);

    public void Forget(ObjectNotification dot) => _dots.Remove(dot);

    /// <summary>There is news of this kind: its dots don't wait for their next look.</summary>
    public void OnNotification(NotificationType type)
    {
        foreach (var dot in _dots)
            if (dot.NotifyList.Contains(type))
                dot.Show();
    }
}
