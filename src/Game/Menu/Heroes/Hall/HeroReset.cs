namespace Eightfold;

/// <summary>What the pages of growing heroes say alike.</summary>
internal static class HeroReset
{
    /// <param name="back">What comes back of all that was paid.</param>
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

    /// <summary>Names the first currency that doesn't last.</summary>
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
