/*
 * Shows the secret box with its possible rewards circling above it, and plays its opening. OnShow
 * requests the progress and fills the prizes; Refresh switches between the claimed and unclaimed
 * view, and runs again when progress arrives. The button passes PlayOpening to
 * EventMinigames.OpenSecretBox as a callback. While the orbit then speeds up, the reward waits in
 * _pendingReward and Refresh does nothing, so the view does not turn to claimed before the toast.
 * Hiding the panel shows a waiting reward early.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Secret box that the player can open once a day for an ad. The possible rewards circle above it.</summary>
public sealed class ModuleUIEventSecretBox : AnimatedPanel
{
    private const float SpinUpSeconds = 0.8f, NarrowEndSpacing = 0.2f;

    private CellList<PrizeCell> _prizes = null!;
    private FullReward? _pendingReward;

    /// <summary>Sound of the opening box, by the rarity of the pending reward.</summary>
    private SoundClip? _openingSound;

    private float _orbitAngle;
    private float _orbitSpeed = 1;

    /// <summary>Radii of the ellipse on which the rewards circle.</summary>
    public Vector2 OrbitRadii { get; set; }

    [FromTemplate] private Template PrizeTemplate { get; set; } = null!;
    [FromTemplate] private Transform Prizes { get; set; } = null!;
    [FromTemplate] private SceneObject ClosedBox { get; set; } = null!;
    [FromTemplate] private SceneObject OpenBox { get; set; } = null!;
    [FromTemplate] private SceneObject Glow { get; set; } = null!;
    [FromTemplate] private PriceButton WatchAdsBtn { get; set; } = null!;
    [FromTemplate] private Text NextBoxCountdown { get; set; } = null!;

    /// <summary>
    /// Also false while there is no progress, so the box then appears as unclaimed.
    /// </summary>
    private static bool IsClaimedToday => LiveEvents.SecretBox.TypedProgress is { IsClaimed: true };

    public void ShowChances()
    {
        if (LiveEvents.SecretBox.ActiveContext?.Get(AssetPaths.EventSecretBoxData) is { } box)
            MainMenuCanvas.Open<ModuleUIGachaRate>(PanelType.ChestChances)?.Init(box.Content.Chances);
    }

    protected override void OnCreated()
    {
        _prizes = new CellList<PrizeCell>(PrizeTemplate, Prizes, prize => prize.SetOnClick(RewardDetails.ShowDetailOfCell));
        WatchAdsBtn.Clicked.Add(_ => EventMinigames.OpenSecretBox(PlayOpening));
        LiveEventSignals.ProgressReceived.Listen(this, Refresh);
    }

    /// <summary>
    /// Checks once a second whether the event has ended, which closes the panel, and otherwise
    /// updates the countdown.
    /// </summary>
    protected override void OnActivated() => Every(1, () =>
    {
        if (IsOpened && LiveEvents.SecretBox.ActiveContext is null) CloseWithPopups();
        else ShowTime();
    });

    protected override void OnShow()
    {
        LiveEventRequests.RequestProgress(GameEventType.EVENT_SECRET_BOX);
        // An opening that was cut short can leave the orbit at a high speed.
        _orbitSpeed = 1;
        _prizes.Show(LiveEvents.SecretBox.ActiveContext?.Get(AssetPaths.EventSecretBoxData)?.Content.Slots ?? [], (prize, slot) => prize.Show(slot.Reward));
        Refresh();
    }

    protected override void OnHide() => ShowReward();

    /// <summary>Moves the rewards along their ellipse.</summary>
    protected override void OnEveryFrame()
    {
        // The step is per frame, not per second: at speed 1 a full turn takes about 1047 frames.
        // The remainder keeps the angle below one turn.
        _orbitAngle = (_orbitAngle + _orbitSpeed * 0.006f) % MathF.Tau;
        for (var i = 0; i < _prizes.Cells.Count; i++)
        {
            // Eight prizes, for example, start out 45 degrees apart. The sine term below then
            // stretches the spacing to about 1.4 times near 0 and 180 degrees and shrinks it to
            // about 0.6 times near 90 and 270.
            var angle = _orbitAngle + i * MathF.Tau / _prizes.Cells.Count;
            // Spaces the rewards more widely at the narrow ends of the ellipse.
            angle += NarrowEndSpacing * MathF.Sin(2 * angle);
            _prizes.Cells[i].Rect.AnchoredPosition = new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * OrbitRadii;
        }
    }

    private void PlayOpening(FullReward reward)
    {
        _pendingReward = reward;
        // The highest rarity in the reward picks the sound. The default of Epic covers a reward
        // without resources, where Max would throw.
        var rarity = reward.Resources.Select(item => ItemHelper.GetRarity(item.Type, item.Id)).DefaultIfEmpty(RarityType.Epic).Max();
        _openingSound = World.Assets.Get<SoundClip>($"event/box_{Math.Clamp((int)rarity, 1, 6)}");
        SoundManager.Instance.PlayClip(World.Assets.Get<SoundClip>("event/light_climbs"));
        // Keeps the player from pressing the button again during the opening.
        WatchAdsBtn.Object.ActiveSelf = false;
        Object.AnimateNumber(1, 14, SpinUpSeconds, speed => _orbitSpeed = speed).Ease(Ease.InCubic).InRealTime().OnComplete(() =>
        {
            _orbitSpeed = 1;
            // Has to run before Refresh, which returns early as long as a reward is pending.
            ShowReward();
            Refresh();
        });
    }

    private void ShowReward()
    {
        // Both OnHide and the end of the spin come here; whichever is second finds null and does
        // nothing.
        if (_pendingReward is not { } pendingReward) return;
        _pendingReward = null;
        SoundManager.Instance.PlayClip(_openingSound);
        RewardHelper.ShowToastRewards(pendingReward);
    }

    private void Refresh()
    {
        if (!IsOpened || _pendingReward is not null) return;
        ClosedBox.ActiveSelf = IsClaimedToday;
        OpenBox.ActiveSelf = Glow.ActiveSelf = Prizes.Object.ActiveSelf = !IsClaimedToday;
        (WatchAdsBtn.Object.ActiveSelf, NextBoxCountdown.Object.ActiveSelf) = (!IsClaimedToday, IsClaimedToday);
        // The video icon appears only if the player cannot skip ads.
        WatchAdsBtn.Show("open".Localize(), AdsManager.CanSkipAds ? null : World.Assets.Sprite("hub/icon_video"), isEnabled: true, isGold: true);
        ShowTime();
    }

    private void ShowTime()
    {
        if (LiveEvents.SecretBox.ActiveContext is { } context)
            NextBoxCountdown.Content = $"<color=#78FF00>{"secret_box_cooldown".Localize()}</color> "
                + $"<color=#E0DF95>{TimeHelper.FormatTime(IEventCountdown.SecondsToMidnight(context))}</color>";
    }
}
