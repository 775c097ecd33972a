namespace Eightfold;

/// <summary>Dialogs and messages that the upgrade pages of heroes share.</summary>
internal static class HeroReset
{
    /// <param name="back">Refund for the upgrades.</param>
    public static void Ask(bool isRaised, string question, List<Resource> back, Action<Action> reset, Action done)
    {
        if (!isRaised)
        {
            AndroidUtils.ShowToast("nothing_to_reset".Localize());
            return;
        }
        var price = Loaders.SkillCostReset.Get()!.Cost;
        PopupManager_uGUI.Instance.OpenNotificationWithReward(null, UtilityGame.Format(question.Localize(), price.Value), back, () =>
        {
            if (ResourcesUtil.Instance.IsEnough(price)) reset(done);
            else TellMissing(new AccountChange([price], () => { }));
        });
    }

    /// <summary>Shows a message about the first currency that the player has too little of.</summary>
    public static void TellMissing(AccountChange deal)
    {
        foreach (var cost in deal.Costs)
            if (!ResourcesUtil.Instance.IsEnough(cost))
            {
                AndroidUtils.ShowToast(ThingTexts.NotEnough(cost.MoneyType));
                return;
            }
    }
}
