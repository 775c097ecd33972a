namespace Eightfold;

/// <summary>A wheel of prizes, to be turned once or ten times.</summary>
public sealed class WheelBlock : EventBlock
{
    private readonly List<ModuleItemReward> _prizes = [];
    private LiveEvent _live = null!;
    private FullReward? _brought;

    [FromTemplate] private SpinWheel Wheel { get; set; } = null!;
    [FromTemplate] private PriceButton SpinOneBtn { get; set; } = null!;
    [FromTemplate] private PriceButton SpinTenBtn { get; set; } = null!;

    internal override void Show(LiveEvent live, object standing, EventMoment now)
    {
        _live = live;
        foreach (var (prize, slot) in _prizes.Zip(live.Draw!.Wheel(now)!.Slots)) prize.InitData(slot.Reward, "×{0}", isClaimed: false);
        SpinOneBtn.Show(live.Draw.CostOf(isMultiple: false, now), isOn: !Wheel.IsSpinning);
        SpinTenBtn.Show(live.Draw.CostOf(isMultiple: true, now), isOn: !Wheel.IsSpinning);
    }

    protected override void OnCreated()
    {
        Wheel.Object.GetAllInChildren(_prizes, includeInactive: true);
        foreach (var prize in _prizes) prize.SetOnClick(UtilityGame.OnClickReward);
        SpinOneBtn.Clicked.Add(_ => Spin(isMultiple: false));
        SpinTenBtn.Clicked.Add(_ => Spin(isMultiple: true));
    }

    /// <summary>Who doesn't wait for the wheel is told all the same.</summary>
    protected override void OnDeactivated()
    {
        Wheel.StopSpin();
        if (_brought is { } brought) UtilityGame.ShowToastRewards(brought);
        _brought = null;
    }

    private void Spin(bool isMultiple) => GameEventHandler.Spin(_live, isMultiple, answer =>
    {
        if (_live.Now is not { } now) return;
        _brought = answer.FullReward;
        Wheel.Rotate(_live.Draw!.Wheel(now)!.PlaceOfRarest(answer.RewardIds), Tell);
        ShopSignals.Changed.Post();
    });

    private void Tell()
    {
        PopupManager_uGUI.Instance.ShowRewardPopup(_brought!.Items, _brought.Rewards, pets: _brought.Pets);
        _brought = null;
        ShopSignals.Changed.Post();
    }
}
