namespace Eightfold;

/// <summary>
/// Result screen of tower floors, daily dungeons and expeditions, which have no star quests. Some offer doubled rewards
/// for watching an ad.
/// </summary>
public sealed class ModuleUIDailyDungeonResult : BattleResultScreen
{
    private Action? _next;
    private string _title = "";
    private long _experience;

    /// <summary>Requests the doubled reward; null if it isn't offered.</summary>
    private Action<bool, Action<FullReward>, Action>? _requestDouble;

    /// <summary>Number of the tower floor, or number of attempts or tickets left.</summary>
    [FromTemplate] private Text Number { get; set; } = null!;

    /// <summary>Icon next to the number.</summary>
    [FromTemplate] private Image NumberIcon { get; set; } = null!;

    /// <summary>Decorative stars. A victory always lights all of them.</summary>
    [FromTemplate] private Image[] Stars { get; set; } = [];

    [FromTemplate] private Image RetryIcon { get; set; } = null!;

    [FromTemplate] private Button DoubleRewardButton { get; set; } = null!;

    /// <param name="number">Large number next to the result: the floor reached, or the attempts left.</param>
    /// <param name="next">Called by the "next" button.</param>
    /// <param name="requestDouble">
    /// Requests the doubled reward after an ad. Gets whether the ad was skipped, a callback for the additional reward,
    /// and a callback for an error. Null if doubling isn't offered.
    /// </param>
    public void ShowWin(ManagerModeBase battle, string title, int number, Money retryPrice, FullReward reward, Action next,
        Action<bool, Action<FullReward>, Action>? requestDouble)
    {
        (_next, _requestDouble, _title) = (next, requestDouble, title);
        Show(battle, AddExperience(reward), number, retryPrice);
        SoundManager.Instance.PlaySound(SoundType.Victory);
        ShowRewards(reward);
    }

    /// <param name="next">Called by the "next" button; null if there is only a retry.</param>
    public void ShowLose(ManagerModeBase battle, string title, int number, Money retryPrice, Action? next = null)
    {
        _next = next;
        Show(battle, title, number, retryPrice);
        SoundManager.Instance.PlaySound(SoundType.Defeat);
    }

    protected override bool HasNextButton => _next is not null;

    protected override void OnClickNext() => _next!();

    protected override void OnCreated()
    {
        base.OnCreated();
        DoubleRewardButton.Clicked.Add(_ => AdsManager.Instance.WatchForReward("stage_ads_reward", isSkipped =>
        {
            DoubleRewardButton.Interactable = false;
            _requestDouble!(isSkipped, ShowDoubled, () => DoubleRewardButton.Interactable = true);
        }));
    }

    private void Show(ManagerModeBase battle, string title, int number, Money retryPrice)
    {
        Show(battle, title, retryPrice);
        // Without an entry price, the mode has no retry.
        RetryButton.Object.ActiveSelf = !battle.HasWon && retryPrice.Value > 0;
        DoubleRewardButton.Object.ActiveSelf = battle.HasWon && _requestDouble is not null;
        Number.Content = $"{number}";
        foreach (var star in Stars) star.Sprite = IconHelper.GetStageStar(battle.HasWon);
        RetryIcon.Sprite = IconHelper.GetIcon(ResourceType.Money, (int)retryPrice.MoneyType);
        if (retryPrice.MoneyType != MoneyType.Stamina) NumberIcon.Sprite = RetryIcon.Sprite;
    }

    /// <summary>Returns the title with the heroes' experience so far, which isn't shown among the rewards.</summary>
    private string AddExperience(FullReward reward)
    {
        _experience += reward.Resources.Where(earned => earned.Type == ResourceType.HeroExp && !DataAccountPlayer.Account.Heroes.IsWastedExp(earned))
            .Select(earned => earned.Value).DefaultIfEmpty().Max();
        return _experience > 0 ? $"{_title}   <color={TextColors.Gold}>+{_experience.Format()} {"exp".Localize()}</color>" : _title;
    }

    private void ShowDoubled(FullReward additional)
    {
        DoubleRewardButton.Object.ActiveSelf = false;
        LabelStage.Content = AddExperience(additional);
        AddRewards(additional);
    }
}
