namespace Eightfold;

/// <summary>Heroes who can be won over, once the campaign has come to them.</summary>
public static class HeroPacks
{
    /// <summary>Null for a hero who joins by himself.</summary>
    public static PurchasePack? Of(int heroId, RuleBook rules) => rules.Get(Loaders.InAppPurchaseHero).GetPurchasePack(heroId);

    public static bool IsOpen(this PurchasePack pack, IAccount account) =>
        pack.Condition.ConditionValue == 0 || account.Get<PlayerCampaign>().IsPassStage(pack.Condition.ConditionValue);

    /// <summary>For money of the game.</summary>
    public static Deal Buy(IAccount account, int heroId, RuleBook rules)
    {
        if (account.Heroes.IsUnlock(heroId)) return LogicCode.HERO_ALREADY_UNLOCK;
        return Of(heroId, rules) is { Cost.Value: > 0 } pack && pack.IsOpen(account)
            ? new Deal([pack.Cost], () => account.Heroes.Join(heroId, rules)) : LogicCode.HERO_CAN_NOT_UNLOCK;
    }
}
