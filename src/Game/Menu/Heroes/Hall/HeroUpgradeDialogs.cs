namespace Eightfold;

/// <summary>Dialogs and messages that the upgrade pages of heroes share.</summary>
internal static class HeroUpgradeDialogs
{
    /// <param name="refund">Refund for the upgrades.</param>
    /// <param name="hasUpgrades">Whether there is anything to reset.</param>
    public static void ConfirmReset(bool hasUpgrades, string questionKey, List<Resource> refund, Action<Action> reset, Action done)
    {
        if (!hasUpgrades)
        {
            Toasts.Show("nothing_to_reset".Localize());
            return;
        }
        var price = AssetPaths.SkillResetCost.Get()!.Cost;
        PopupManager.Instance.OpenNotificationWithReward(null, UtilityGame.Format(questionKey.Localize(), price.Value), refund, () =>
        {
            if (ResourcesUtil.Instance.CanAfford(price)) reset(done);
            else ShowMissingCurrency(new AccountChange([price], () => { }));
        });
    }

    /// <summary>Shows a message about the first currency that the player has too little of.</summary>
    public static void ShowMissingCurrency(AccountChange change)
    {
        foreach (var cost in change.Costs)
            if (!ResourcesUtil.Instance.CanAfford(cost))
            {
                Toasts.Show(ItemTexts.GetNotEnoughMessage(cost.MoneyType));
                return;
            }
    }
}
