/*
 * Lists the event's scrap offers and animates an exchange. A row starts Eat through its Exchanged
 * callback, passing the icons and slots of the items and the reward. Eat keeps the reward in
 * _pendingReward and starts the PlayEating coroutine, which pulls the items into the mouth, bites
 * and throws out the rewards. ShowReward empties _pendingReward before it shows the toast, so a
 * reward is announced once, whether the animation ends, the block is deactivated or another
 * exchange begins.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Hungry chest: a monster that exchanges the player's gear and runes for rewards.</summary>
public sealed class HungryChestBlock : EventBlock
{
    private const int BiteCount = 3;
    private const float SwallowSeconds = 0.4f, BiteSeconds = 0.2f, PauseBeforeSpitSeconds = 0.6f, SpitSeconds = 0.45f, OpenLidDegrees = 13;

    /// <summary>Scale of an item inside the chest's mouth.</summary>
    private const float SwallowedScale = 0.35f;

    /// <summary>Offset from the mouth to where the rewards are spat out.</summary>
    private static readonly Vector2 SpitOffset = new(-150, 250);

    private CellList<ScrapOfferRow> _rows = null!;
    private CellList<Image> _flyingItems = null!;
    /// <summary>
    /// Reward whose toast is still due, or null when none is waiting.
    /// </summary>
    private FullReward? _pendingReward;
    private Routine? _eatingRoutine;

    [FromTemplate] private Template RowTemplate { get; set; } = null!;
    [FromTemplate] private Transform Rows { get; set; } = null!;
    [FromTemplate] private Transform Body { get; set; } = null!;
    [FromTemplate] private Transform Lid { get; set; } = null!;
    [FromTemplate] private SceneObject Tongue { get; set; } = null!;
    [FromTemplate] private Template FlyingItemTemplate { get; set; } = null!;
    [FromTemplate] private UiTransform Mouth { get; set; } = null!;

    internal override void Show(LiveEvent liveEvent, object progress, EventContext context)
    {
        var offers = context.Get(AssetPaths.EventEnhanceScrapData)?.Content.Offers ?? [];
        _rows.Show(offers, (row, offer) => row.Show(offer, (PlayerEventEnhanceScrap)progress));
        // Only the first offer that is ready has a golden button.
        var firstReady = _rows.Cells.FirstOrDefault(row => row.Object.ActiveSelf && row.IsReady);
        // When no row is ready, firstReady is null and equals no row, so no button is golden.
        foreach (var row in _rows.Cells) row.ShowButton(isGold: row == firstReady);
    }

    protected override void OnCreated()
    {
        _rows = new CellList<ScrapOfferRow>(RowTemplate, Rows, row => row.Exchanged = Eat);
        _flyingItems = new CellList<Image>(FlyingItemTemplate, Mouth);
    }

    /// <summary>
    /// Restores the resting pose, since an animation that was cut short can leave the tongue hidden
    /// and items in the air.
    /// </summary>
    protected override void OnActivated() => OpenMouth();

    /// <summary>Shows the reward at once if the player leaves during the animation.</summary>
    protected override void OnDeactivated() => ShowReward();

    /// <summary>Plays the animation: the chest swallows the items, chews, and spits out the rewards.</summary>
    private void Eat(List<(Sprite? Icon, UiTransform Slot)> items, FullReward reward)
    {
        // Announces the reward of an exchange that is still being animated, before the next line
        // overwrites it.
        ShowReward();
        _pendingReward = reward;
        ShopSignals.Changed.Post();
        _eatingRoutine?.Stop();
        // An inactive block plays no animation, so the toast appears at once.
        if (!IsActive) ShowReward();
        else _eatingRoutine = Start(PlayEating(items, reward));
    }

    private IEnumerator<Wait> PlayEating(List<(Sprite? Icon, UiTransform Slot)> items, FullReward reward)
    {
        PlaySound("event/chest_slurps");
        _flyingItems.Show(items, (icon, item) =>
        {
            icon.Sprite = item.Icon;
            // The slot's centre is converted to the mouth's coordinates, so the icon starts over
            // its slot and ends at the mouth's origin.
            icon.Rect.SlideTo(Vector2.Zero, SwallowSeconds).From(item.Slot.ConvertTo(Mouth, item.Slot.Area.Center)).Ease(Ease.InCubic).InRealTime();
            icon.Transform.ScaleTo(SwallowedScale, SwallowSeconds).From(Vector3.One).Ease(Ease.InCubic).InRealTime();
        });
        // The tweens run beside the coroutine. Waiting for their exact length hides the icons just
        // as they arrive.
        yield return Wait.RealSeconds(SwallowSeconds);
        _flyingItems.HideAll();
        Tongue.ActiveSelf = false;
        for (var bite = 0; bite < BiteCount; bite++)
        {
            PlaySound("event/chest_bites");
            // The lid snaps from 6.5 degrees to shut in 0.1 seconds and stays shut for the other
            // half of the bite. Three bites take 0.6 seconds.
            Lid.RotateTo(Vector3.Zero, BiteSeconds / 2).From(new Vector3(0, 0, OpenLidDegrees / 2)).InRealTime();
            Body.ScaleTo(1, BiteSeconds).From(new Vector3(1.06f, 0.9f, 1)).Ease(Ease.OutBack).InRealTime();
            yield return Wait.RealSeconds(BiteSeconds);
        }
        yield return Wait.RealSeconds(PauseBeforeSpitSeconds);
        PlaySound("event/chest_burps");
        // Must come before the rewards are shown, because it also hides all flying items.
        OpenMouth();
        _flyingItems.Show([.. reward.Resources.Index()], (icon, item) =>
        {
            icon.Sprite = IconHelper.GetIcon(item.Item);
            // Spreads the rewards in a row by their index: icons 100 wide would land at X -150,
            // -50, 50 and so on.
            icon.Rect.SlideTo(SpitOffset + new Vector2(icon.Rect.Size.X * item.Index, 0), SpitSeconds).From(Vector2.Zero).Ease(Ease.OutCubic).InRealTime();
            icon.Transform.ScaleTo(1, SpitSeconds).From(new Vector3(SwallowedScale)).Ease(Ease.OutBack).InRealTime();
        });
        yield return Wait.RealSeconds(SpitSeconds);
        _flyingItems.HideAll();
        ShowReward();
    }

    private void OpenMouth()
    {
        _flyingItems.HideAll();
        Tongue.ActiveSelf = true;
        Body.LocalScale = Vector3.One;
        Lid.RotateTo(new Vector3(0, 0, OpenLidDegrees), 0.25f).Ease(Ease.OutBack).InRealTime();
    }

    private void ShowReward()
    {
        if (_pendingReward is not { } reward) return;
        _pendingReward = null;
        RewardHelper.ShowToastRewards(reward);
    }

    private static void PlaySound(string sound) => SoundManager.Instance.PlayClip(World.Assets.Get<SoundClip>(sound));
}
