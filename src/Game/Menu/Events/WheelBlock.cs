using System.Numerics;

namespace Eightfold;

/// <summary>Prize wheel that the player can spin once or ten times.</summary>
public sealed class WheelBlock : EventBlock
{
    private const float SecondsToMarvel = 1;

    private CellList<PrizeLens> _prizes = null!;
    private LiveEvent _live = null!;
    private EventWheel? _laid;
    private FullReward? _brought;

    /// <summary>Whether the player has paid for ten spins since the page opened. He isn't asked to confirm the next ones.</summary>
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
        if (_live is { Now: { } now, Draw: { } draw } && draw.Wheel(now) is { } wheel)
            MainMenuCanvas.Open<ModuleUIGachaRate>(MainMenuPanelType.GachaRate)?.Init(wheel.Chances);
    }

    internal override void Show(LiveEvent live, object standing, EventContext now)
    {
        var (draw, wheel) = (live.Draw!, live.Draw!.Wheel(now)!);
        _live = live;
        if (_laid != wheel && !Wheel.IsSpinning)
        {
            _laid = wheel;
            _prizes.Show(wheel.Slots, (prize, slot) => prize.Show(slot.Reward));
            Wheel.Setup();
        }
        var road = draw.PaymentMethodOf(standing, now);
        if (road == PaymentMethod.Free) SpinOneBtn.Show(Keys.FREE.Localize(), icon: null, isOn: true, isGold: true);
        else if (road == PaymentMethod.Video)
            SpinOneBtn.Show(UtilityGame.Format("free_left".Localize(), wheel.VideoSpins - ((IFreeSpins)standing).UsedVideoSpins),
                World.Assets.Sprite("hub/icon_video"), isOn: true, isGold: false);
        else Show(SpinOneBtn, draw.CostOf(isMultiple: false, now), isGold: false);
        Show(SpinTenBtn, draw.CostOf(isMultiple: true, now), isGold: road != PaymentMethod.Free);
    }

    protected override void OnCreated()
    {
        _prizes = new CellList<PrizeLens>(PrizeTemplate, Wheel.Object.Child("slotContent")!.Transform, prize => prize.SetOnClick(RewardDetails.OnClickReward));
        SpinOneBtn.Clicked.Add(_ => Spin(isMultiple: false));
        SpinTenBtn.Clicked.Add(_ => Spin(isMultiple: true));
    }

    protected override void OnActivated() => Buttons.ActiveSelf = true;

    /// <summary>Shows the rewards at once if the player leaves during the animation.</summary>
    protected override void OnDeactivated()
    {
        Wheel.StopSpin();
        _hasPaidForTen = false;
        if (_brought is { } brought) RewardLists.ShowToastRewards(brought);
        _brought = null;
    }

    private static void Show(PriceButton button, Money cost, bool isGold) => button.Show(
        cost.Value.Format(), IconHelper.GetSpriteResource(TypeResources.Money, (int)cost.MoneyType), isOn: true, isGold,
        isTooDear: !ResourcesUtil.Instance.IsEnough(cost));

    private void Spin(bool isMultiple) => GameEventHandler.Spin(_live, isMultiple, answer =>
    {
        _brought = answer.FullReward;
        _hasPaidForTen |= isMultiple;
        ShopSignals.Changed.Post();
        // The server may have drawn from other prizes than this wheel shows. The rewards are then shown without an animation.
        var place = _laid?.IndexOfRarest(answer.RewardIds) ?? -1;
        if (place < 0 || !IsActive)
        {
            Tell();
            return;
        }
        Buttons.ActiveSelf = false;
        Wheel.Rotate(place, () =>
        {
            _prizes.Cells[place].Grow();
            After(Wait.RealSeconds(SecondsToMarvel), Tell);
        });
    }, hasAgreed: isMultiple && _hasPaidForTen);

    private void Tell()
    {
        if (_brought is not { } brought) return;
        _brought = null;
        Buttons.ActiveSelf = true;
        PopupManager_uGUI.Instance.ShowRewardPopup(brought.Items, brought.Rewards, pets: brought.Pets);
        ShopSignals.Changed.Post();
    }
}
