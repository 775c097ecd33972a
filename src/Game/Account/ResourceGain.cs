/*
 * Compares the account before and after a resource is added, to decide which signals to post.
 * ResourcesUtil calls Capture, adds the resource, then calls PostSignals on the same value.
 * Capturing after the addition would make new things look owned and hide level gains.
 */
namespace Eightfold;

/// <summary>
/// Resource that is about to be added to the account. Also stores whether the player had none of it before, and the
/// previous levels. After the resource was added, <see cref="PostSignals"/> notifies the screens.
/// </summary>
internal readonly record struct ResourceGain(Resource Resource, bool IsNew, int OldLevel, int OldVipLevel, int OldAdVipLevel)
{
    /// <summary>
    /// Heroes are looked up by unlock state, everything else in the bag. The three levels are
    /// stored for each resource, but only the money case compares them.
    /// </summary>
    public static ResourceGain Capture(Resource resource, IAccount account) =>
        new(resource, resource.Type == ResourceType.Hero ? !account.Heroes.IsUnlocked(resource.Id) : !account.Bag.Has(resource), account.Info.Level,
            account.Info.VipLevel, account.Info.VipIaaLevel);

    public void PostSignals(IAccount account)
    {
        // && binds tighter than ||: a new rune gets a badge once, item selections and chests get
        // one every time, and a new hero gets none here.
        if (IsNew && Resource.Type != ResourceType.Hero || Resource.Type is ResourceType.ItemSelect or ResourceType.ChestItem) NewItemBadges.Add(Resource);
        switch (Resource.Type)
        {
            case ResourceType.Money:
                PostMoneySignals(account.Info);
                break;
            case ResourceType.Hero when IsNew:
                AccountSignals.HeroAdded.Post(Resource.Id);
                break;
            // The level before the gain comes from the hero, since OldLevel is the account's.
            // Without a recipient, nothing is posted.
            case ResourceType.HeroExp when account.Heroes.FindExpRecipient(Resource) is { } hero:
                if (hero.Level != hero.PreviousLevel) AccountSignals.LevelUp.Post(new LevelGain(hero.HeroId, hero.PreviousLevel, hero.Level));
                AccountSignals.HeroNewSkillsUpdated.Post(hero);
                AccountSignals.HeroExpChanged.Post(hero);
                break;
            case ResourceType.Pet:
                // Pets have unique ids that only the server knows, so the whole collection is loaded.
                AccountDataHandler.RequestParts(PlayerDataType.PET_COLLECTION);
                break;
            case ResourceType.Rune when IsNew:
                BagSignals.NewRuneReceived.Post(Resource.Id);
                break;
            case ResourceType.Costume when IsNew:
                BagSignals.NewCostumeReceived.Post(Resource.Id);
                break;
            case ResourceType.ItemSelect or ResourceType.ChestItem or ResourceType.EquipmentFragment or ResourceType.RandomFragment
                or ResourceType.CostumeFragment:
                BagSignals.ConsumableReceived.Post(Resource);
                break;
        }
    }

    private void PostMoneySignals(PlayerBasicInfo info)
    {
        info.ReactivePlayerInfo?.OnInfoChanged(info);
        // A rise from 4 to 7 posts one signal with both levels, not three. The null HeroId marks
        // it as the account's level.
        if (info.Level > OldLevel)
        {
            UserProperty.Level.Set(info.Level);
            AnalyticsEvents.LevelAchieved.LogEvent(info.Level);
            AccountSignals.LevelUp.Post(new LevelGain(HeroId: null, OldLevel, info.Level));
        }
        if (info.VipLevel > OldVipLevel) VipSignals.PurchaseVipLevelIncreased.Post(info.VipLevel);
        if (info.VipIaaLevel > OldAdVipLevel) VipSignals.AdVipLevelIncreased.Post(info.VipIaaLevel);
        // Posted for each gain of these points, even when the level stays the same.
        if (Resource.Id == (int)MoneyType.VipIaaPoint) VipSignals.AdVipPointsReceived.Post(info.VipIaaLevel);
        AccountSignals.CurrencyEarned.Post(Resource);
    }
}
