using System.Numerics;

namespace Eightfold;

/// <summary>Secret box that the player can open once a day for an ad. The possible rewards circle above it.</summary>
public sealed class ModuleUIEventSecretBox : AnimatorUGUIPanel
{
    private const float SpinUpSeconds = 0.8f, UpdateLoopSeconds = 6, NarrowEndSpacing = 0.2f;

    private CellList<PrizeCell> _prizes = null!;
    private FullReward? _pendingReward;
    private float _angle;
    private float _speed = 1;

    /// <summary>Radii of the ellipse on which the rewards circle.</summary>
    public Vector2 OrbitRadii { get; set; }

    [FromTemplate] private Template PrizeTemplate { get; set; } = null!;
    [FromTemplate] private Transform Prizes { get; set; } = null!;
    [FromTemplate] private SceneObject ClosedBox { get; set; } = null!;
    [FromTemplate] private SceneObject OpenBox { get; set; } = null!;
    [FromTemplate] private SceneObject Glow { get; set; } = null!;
    [FromTemplate] private PriceButton WatchAdsBtn { get; set; } = null!;
    [FromTemplate] private Text TimeToClaim { get; set; } = null!;

    private static bool IsClaimedToday => LiveEvents.SecretBox.Player is { IsClaimed: true };

    public void ShowChances()
    {
        if (LiveEvents.SecretBox.ActiveContext?.Get(Loaders.EventSecretBoxData) is { } box)
            MainMenuCanvas.Open<ModuleUIGachaRate>(MainMenuPanelType.GachaRate)?.Init(box.Content.Chances);
    }

    protected override void OnCreated()
    {
        _prizes = new CellList<PrizeCell>(PrizeTemplate, Prizes, prize => prize.SetOnClick(RewardDetails.OnClickReward));
        WatchAdsBtn.Clicked.Add(_ => EventMinigames.OpenSecretBox(Open));
        LiveEventSignals.GetDataEvent.Listen(this, Refresh);
    }

    protected override void OnActivated() => Every(1, () =>
    {
        if (IsOpened && LiveEvents.SecretBox.ActiveContext is null) CloseWithPopups();
        else ShowTime();
    });

    protected override void OnShow()
    {
        GameEventHandler.GetPlayerEventData(GameEventType.EVENT_SECRET_BOX);
        _speed = 1;
        _prizes.Show(LiveEvents.SecretBox.ActiveContext?.Get(Loaders.EventSecretBoxData)?.Content.Slots ?? [], (prize, slot) => prize.Show(slot.Reward));
        Refresh();
        Object.Count(0, 360, UpdateLoopSeconds, _ => MovePrizes()).Ease(Ease.Linear).Loop().InRealTime().Named(nameof(MovePrizes));
    }

    protected override void OnHide()
    {
        Object.KillTweens(nameof(MovePrizes));
        ShowReward();
    }

    private void Open(FullReward reward)
    {
        _pendingReward = reward;
        SoundManager.Instance.PlayAudioFile(
            World.Assets.Get<SoundClip>(
                $"event/box_{Math.Clamp((int)reward.Rewards.Select(item => ItemHelper.GetRarityByResource(item.Type, item.Id)).DefaultIfEmpty(RarityType.Epic).Max(), 1, 6)}"));
        WatchAdsBtn.Object.ActiveSelf = false;
        Object.Count(1, 14, SpinUpSeconds, speed => _speed = speed).Ease(Ease.InCubic).InRealTime().OnComplete(() =>
        {
            ShowReward();
            Refresh();
        });
    }

    private void MovePrizes()
    {
        _angle = (_angle + _speed * 0.006f) % MathF.Tau;
        for (var i = 0; i < _prizes.Cells.Count; i++)
        {
            var angle = _angle + i * MathF.Tau / _prizes.Cells.Count;
            // Spaces the rewards more widely at the narrow ends of the ellipse.
            angle += NarrowEndSpacing * MathF.Sin(2 * angle);
            _prizes.Cells[i].Rect.AnchoredPosition = new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * OrbitRadii;
        }
    }

    private void ShowReward()
    {
        if (_pendingReward is not { } pendingReward) return;
        _pendingReward = null;
        RewardHelper.ShowToastRewards(pendingReward);
    }

    private void Refresh()
    {
        if (!IsOpened || _pendingReward is not null) return;
        (ClosedBox.ActiveSelf, OpenBox.ActiveSelf, Glow.ActiveSelf, Prizes.Object.ActiveSelf) = (IsClaimedToday, !IsClaimedToday, !IsClaimedToday,
            !IsClaimedToday);
        (WatchAdsBtn.Object.ActiveSelf, TimeToClaim.Object.ActiveSelf) = (!IsClaimedToday, IsClaimedToday);
        WatchAdsBtn.Show("open".Localize(), AdsManager.IsSkipAds ? null : World.Assets.Sprite("hub/icon_video"), isEnabled: true, isGold: true);
        ShowTime();
    }

    private void ShowTime()
    {
        if (LiveEvents.SecretBox.ActiveContext is { } context)
            TimeToClaim.Content =
                $"<color=#78FF00>{"secret_box_cooldown".Localize()}</color> <color=#E0DF95>{TimeHelper.ToTimeSpanString(IEventCountdown.SecondsToMidnight(context))}</color>";
    }
}
