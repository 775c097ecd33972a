/*
 * Shows the prize wheel of a live event and carries a spin from the button to the reward. Show
 * fills the wheel and prices both buttons. A click goes through Spin, whose answer puts the reward
 * in _pendingReward before any animation starts. From there, either ShowReward presents it in a
 * popup, or OnDeactivated shows it as toasts if the player leaves first. Both clear the field, so
 * the same reward isn't shown twice.
 */
namespace Eightfold;

/// <summary>Prize wheel that the player can spin once or ten times.</summary>
public sealed class WheelBlock : EventBlock
{
    private const float HighlightSeconds = 1;

    private CellList<PrizeCell> _prizes = null!;
    private LiveEvent _liveEvent = null!;
    private PrizeWheelData? _shownWheel;
    private FullReward? _pendingReward;

    /// <summary>Whether the player has paid for ten spins since the page opened. The next ten then need no confirmation.</summary>
    private bool _hasPaidForTen;

    [FromTemplate] private SpinWheel Wheel { get; set; } = null!;
    [FromTemplate] private Template PrizeTemplate { get; set; } = null!;

    /// <summary>Hidden while the wheel spins.</summary>
    [FromTemplate] private SceneObject Buttons { get; set; } = null!;

    [FromTemplate] private PriceButton SpinOneBtn { get; set; } = null!;
    [FromTemplate] private PriceButton SpinTenBtn { get; set; } = null!;

    /// <summary>Shows the probabilities of the prizes.</summary>
    public void ShowChances()
    {
        if (_liveEvent is { ActiveContext: { } context, PrizeWheel: { } prizeWheel } && prizeWheel.GetData(context) is { } wheel)
            MainMenuCanvas.Open<ModuleUIGachaRate>(PanelType.ChestChances)?.Init(wheel.Chances);
    }

    internal override void Show(LiveEvent liveEvent, object progress, EventContext context)
    {
        var (prizeWheel, wheel) = (liveEvent.PrizeWheel!, liveEvent.PrizeWheel!.GetData(context)!);
        _liveEvent = liveEvent;
        // The cells stay as they are during a spin, because the landing position and the highlight
        // use an index into them. _shownWheel keeps the old data as well, so the next call after
        // the spin still sees the difference and rebuilds the wheel.
        if (_shownWheel != wheel && !Wheel.IsSpinning)
        {
            _shownWheel = wheel;
            _prizes.Show(wheel.Slots, (prize, slot) => prize.Show(slot.Reward));
            Wheel.ArrangePrizes();
        }
        var paymentMethod = prizeWheel.PaymentMethodOf(progress, context);
        // Free and ad spins replace the money price. With 5 ad spins of which 2 are used, the
        // label gets 3.
        if (paymentMethod == PaymentMethod.Free) SpinOneBtn.Show(TextKeys.FREE.Localize(), icon: null, isEnabled: true, isGold: true);
        else if (paymentMethod == PaymentMethod.Ad)
            SpinOneBtn.Show(UtilityGame.Format("free_left".Localize(), wheel.AdSpinCount - ((IFreeSpins)progress).UsedAdSpins),
                World.Assets.Sprite("hub/icon_video"), isEnabled: true, isGold: false);
        else Show(SpinOneBtn, prizeWheel.CostOf(isMultiple: false, context), isGold: false);
        // Gold marks one button at a time: the single spin while it is free, otherwise the ten
        // spins.
        Show(SpinTenBtn, prizeWheel.CostOf(isMultiple: true, context), isGold: paymentMethod != PaymentMethod.Free);
    }

    protected override void OnCreated()
    {
        _prizes = new CellList<PrizeCell>(PrizeTemplate, Wheel.Object.Child("slotContent")!.Transform,
            prize => prize.SetOnClick(RewardDetails.ShowDetailOfCell));
        SpinOneBtn.Clicked.Add(_ => Spin(isMultiple: false));
        SpinTenBtn.Clicked.Add(_ => Spin(isMultiple: true));
    }

    /// <summary>
    /// Leaving during a spin clears the pending reward, so ShowReward would return before it brings
    /// the buttons back. They are restored here instead.
    /// </summary>
    protected override void OnActivated() => Buttons.ActiveSelf = true;

    /// <summary>Shows the rewards at once if the player leaves during the animation.</summary>
    protected override void OnDeactivated()
    {
        Wheel.Stop();
        _hasPaidForTen = false;
        if (_pendingReward is { } reward) RewardHelper.ShowToastRewards(reward);
        _pendingReward = null;
    }

    private static void Show(PriceButton button, Money cost, bool isGold) => button.Show(
        cost.Value.Format(), IconHelper.GetIcon(ResourceType.Money, (int)cost.MoneyType), isEnabled: true, isGold,
        isUnaffordable: !ResourcesUtil.Instance.CanAfford(cost));

    private void Spin(bool isMultiple) => LiveEventRequests.Spin(_liveEvent, isMultiple, answer =>
    {
        _pendingReward = answer.FullReward;
        // Stays set after a later single spin. The flag is read when the request is made, so the
        // first ten spins of a visit are sent as unconfirmed.
        _hasPaidForTen |= isMultiple;
        ShopSignals.Changed.Post();
        // The server may have drawn from other prizes than this wheel shows. The rewards are then shown without an animation.
        var prizeIndex = _shownWheel?.IndexOfRarest(answer.SlotIds) ?? -1;
        // If the page closed before the answer came, OnDeactivated has already run without this
        // reward, so it has to be shown here.
        if (prizeIndex < 0 || !IsActive)
        {
            ShowReward();
            return;
        }
        Buttons.ActiveSelf = false;
        SoundManager.Instance.PlaySound(SoundType.CelestialWheelStart);
        Wheel.SpinTo(prizeIndex, () =>
        {
            _prizes.Cells[prizeIndex].Highlight();
            After(Wait.RealSeconds(HighlightSeconds), ShowReward);
        });
    }, isConfirmed: isMultiple && _hasPaidForTen);

    private void ShowReward()
    {
        if (_pendingReward is not { } reward) return;
        _pendingReward = null;
        Buttons.ActiveSelf = true;
        PopupManager.Instance.ShowRewardPopup(reward.Equipment, reward.Resources, pets: reward.Pets);
        ShopSignals.Changed.Post();
    }
}
