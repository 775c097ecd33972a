using System.Numerics;

namespace Eightfold;

/// <summary>Secret box that the player can open once a day for an ad. The possible rewards circle above it.</summary>
public sealed class ModuleUIEventSecretBox : AnimatorUGUIPanel
{
    private const float SecondsToWhirl = 0.8f, SecondsForOne = 6, Widened = 0.2f;

    private CellList<PrizeLens> _prizes = null!;
    private FullReward? _brought;
    private float _angle;
    private float _speed = 1;

    /// <summary>Radii of the ellipse on which the rewards circle.</summary>
    public Vector2 Orbit { get; set; }

    [FromTemplate] private Template PrizeTemplate { get; set; } = null!;
    [FromTemplate] private Transform Prizes { get; set; } = null!;
    [FromTemplate] private SceneObject Shut { get; set; } = null!;
    [FromTemplate] private SceneObject OpenBox { get; set; } = null!;
    [FromTemplate] private SceneObject Light { get; set; } = null!;
    [FromTemplate] private PriceButton WatchAdsBtn { get; set; } = null!;
    [FromTemplate] private Text TimeToClaim { get; set; } = null!;

    private static bool IsTaken => LiveEvents.SecretBox.Player is { IsClaimed: true };

    public void ShowChances()
    {
        if (LiveEvents.SecretBox.Now?.Get(Loaders.EventSecretBoxData) is { } box)
            MainMenuCanvas.Open<ModuleUIGachaRate>(MainMenuPanelType.GachaRate)?.Init(box.Content.Chances);
    }

    protected override void OnCreated()
    {
        _prizes = new CellList<PrizeLens>(PrizeTemplate, Prizes, prize => prize.SetOnClick(RewardDetails.OnClickReward));
        WatchAdsBtn.Clicked.Add(_ => EventGames.OpenSecretBox(Open));
        LiveEventSignals.GetDataEvent.Listen(this, Refresh);
    }

    protected override void OnActivated() => Every(1, () =>
    {
        if (IsOpened && LiveEvents.SecretBox.Now is null) WithdrawWithPopups();
        else ShowTime();
    });

    protected override void OnShow()
    {
        GameEventHandler.GetPlayerEventData(GameEventType.EVENT_SECRET_BOX);
        _speed = 1;
        _prizes.Show(LiveEvents.SecretBox.Now?.Get(Loaders.EventSecretBoxData)?.Content.Slots ?? [], (prize, slot) => prize.Show(slot.Reward));
        Refresh();
        Object.Count(0, 360, SecondsForOne, _ => Float()).Ease(Ease.Linear).Loop().InRealTime().Named(nameof(Float));
    }

    protected override void OnHide()
    {
        Object.KillTweens(nameof(Float));
        Tell();
    }

    private void Open(FullReward reward)
    {
        _brought = reward;
        SoundManager.Instance.PlayAudioFile(
            World.Assets.Get<SoundClip>(
                $"event/box_{Math.Clamp((int)reward.Rewards.Select(thing => ItemHelper.GetRarityByResource(thing.Type, thing.Id)).DefaultIfEmpty(RarityType.Epic).Max(), 1, 6)}"));
        WatchAdsBtn.Object.ActiveSelf = false;
        Object.Count(1, 14, SecondsToWhirl, speed => _speed = speed).Ease(Ease.InCubic).InRealTime().OnComplete(() =>
        {
            Tell();
            Refresh();
        });
    }

    private void Float()
    {
        _angle = (_angle + _speed * 0.006f) % MathF.Tau;
        for (var i = 0; i < _prizes.Cells.Count; i++)
        {
            var turn = _angle + i * MathF.Tau / _prizes.Cells.Count;
            // Spaces the rewards more widely at the narrow ends of the ellipse.
            turn += Widened * MathF.Sin(2 * turn);
            _prizes.Cells[i].Rect.AnchoredPosition = new Vector2(MathF.Cos(turn), MathF.Sin(turn)) * Orbit;
        }
    }

    private void Tell()
    {
        if (_brought is not { } brought) return;
        _brought = null;
        RewardLists.ShowToastRewards(brought);
    }

    private void Refresh()
    {
        if (!IsOpened || _brought is not null) return;
        (Shut.ActiveSelf, OpenBox.ActiveSelf, Light.ActiveSelf, Prizes.Object.ActiveSelf) = (IsTaken, !IsTaken, !IsTaken, !IsTaken);
        (WatchAdsBtn.Object.ActiveSelf, TimeToClaim.Object.ActiveSelf) = (!IsTaken, IsTaken);
        WatchAdsBtn.Show("open".Localize(), AdsManager.IsSkipAds ? null : World.Assets.Sprite("hub/icon_video"), isOn: true, isGold: true);
        ShowTime();
    }

    private void ShowTime()
    {
        if (LiveEvents.SecretBox.Now is { } now)
            TimeToClaim.Content =
                $"<color=#78FF00>{"secret_box_cooldown".Localize()}</color> <color=#E0DF95>{TimeHelper.ToTimeSpanString(IEventClock.ToMidnight(now))}</color>";
    }
}
