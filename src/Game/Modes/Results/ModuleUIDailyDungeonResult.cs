namespace Eightfold;

/// <summary>
/// How a fight beside the campaign ended that has no stars: a floor of the tower, or a dungeon of the day. A video doubles what some of them pay.
/// </summary>
public sealed class ModuleUIDailyDungeonResult : ModuleUIResult
{
    private Action? _next;

    /// <summary>Asks for the same once more; null where that isn't offered.</summary>
    private Action<bool, Action<FullReward>, Action>? _double;

    [FromTemplate] private Text Number { get; set; } = null!;

    /// <summary>What the number counts: floors, or tickets that are left.</summary>
    [FromTemplate] private Image Sign { get; set; } = null!;

    /// <summary>Where there are some, a victory brings them all.</summary>
    [FromTemplate] private Image[] Stars { get; set; } = [];

    [FromTemplate] private Image RetryIcon { get; set; } = null!;

    [FromTemplate] private Button X2RewardBtn { get; set; } = null!;

    /// <param name="number">How far one has come, or how often one may still try, as large as the victory.</param>
    /// <param name="next">Where the way leads.</param>
    /// <param name="askForDouble">Learns whether no video was needed, what to do with the answer,
    /// and what when it is refused; null where it isn't offered.</param>
    public void ShowWin(ManagerModeBase battle, string place, int number, Money entry, FullReward reward, Action next,
        Action<bool, Action<FullReward>, Action>? askForDouble)
    {
        (_next, _double) = (next, askForDouble);
        // What the heroes learn is no thing to be shown among the others.
        var learned = reward.Rewards.Where(earned => earned.Type == TypeResources.HeroExp && !DataAccountPlayer.Own.Heroes.IsTooLate(earned))
            .Select(earned => earned.Value).DefaultIfEmpty().Max();
        Show(battle, learned > 0 ? $"{place}   <color={Ink.Gold}>+{learned.Format()} {"exp".Localize()}</color>" : place, number, entry);
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.Victory);
        ShowRewards(reward);
    }

    /// <param name="next">Where the way leads even so; null where there is only another try.</param>
    public void ShowLose(ManagerModeBase battle, string place, int number, Money entry, Action? next = null)
    {
        _next = next;
        Show(battle, place, number, entry);
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.Defeat);
    }

    protected override bool LeadsOn => _next is not null;

    protected override void OnClickNext() => _next!();

    protected override void OnCreated()
    {
        base.OnCreated();
        X2RewardBtn.Clicked.Add(_ => AdsManager.Instance.Earn("stage_ads_reward", isSkipped =>
        {
            X2RewardBtn.Interactable = false;
            _double!(isSkipped, ShowDoubled, () => X2RewardBtn.Interactable = true);
        }));
    }

    private void Show(ManagerModeBase battle, string place, int number, Money entry)
    {
        Show(battle, place, entry);
        // What costs nothing isn't offered.
        RetryButton.Object.ActiveSelf = !battle.IsWinGame && entry.Value > 0;
        X2RewardBtn.Object.ActiveSelf = battle.IsWinGame && _double is not null;
        Number.Content = $"{number}";
        foreach (var star in Stars) star.Sprite = IconHelper.GetStageStar(battle.IsWinGame);
        RetryIcon.Sprite = IconHelper.GetSpriteResource(TypeResources.Money, (int)entry.MoneyType);
        if (entry.MoneyType != MoneyType.Stamina) Sign.Sprite = RetryIcon.Sprite;
    }

    private void ShowDoubled(FullReward more)
    {
        X2RewardBtn.Object.ActiveSelf = false;
        AddRewards(more);
    }
}
