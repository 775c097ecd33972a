namespace Eightfold;

/// <summary>Packs that unlock heroes. They are available once the player has completed the pack's campaign stage.</summary>
public static class HeroPacks
{
    /// <summary>Returns the pack that unlocks a hero; null if the hero isn't for sale.</summary>
    public static PurchasePack? Find(int heroId, RuleBook rules) => rules.Get(AssetPaths.HeroPacks).GetPurchasePack(heroId);

    public static bool IsUnlockedFor(this PurchasePack pack, IAccount account) =>
        pack.Condition.ConditionValue == 0 || account.Get<PlayerCampaign>().HasClearedStage(pack.Condition.ConditionValue);

    /// <summary>Returns the price and effect of buying a hero for a game currency, or the reason for a refusal.</summary>
    public static AccountChange Buy(IAccount account, int heroId, RuleBook rules)
    {
        if (account.Heroes.IsUnlocked(heroId)) return LogicCode.HERO_ALREADY_UNLOCK;
        return Find(heroId, rules) is { Cost.Value: > 0 } pack && pack.IsUnlockedFor(account)
            ? new AccountChange([pack.Cost], () => account.Heroes.AddNewHero(heroId, rules)) : LogicCode.HERO_CAN_NOT_UNLOCK;
    }
}
