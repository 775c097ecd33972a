namespace Eightfold;

/// <summary>Popup that offers to revive the heroes. When time runs out, a free revival is accepted and a paid one declined.</summary>
public sealed class ModuleUIRevive : AnimatorUGUIPanel
{
    private Action? _accept;
    private Action<bool>? _acceptForAd;
    private Action? _decline;
    private bool _isFree;
    private float _duration;
    private float _timeLeft;

    [FromTemplate] private Text Content { get; set; } = null!;

    /// <summary>Time left to decide.</summary>
    [FromTemplate] private ProgressBar Remaining { get; set; } = null!;

    [FromTemplate] private SceneObject FreeButton { get; set; } = null!;
    [FromTemplate] private SceneObject ChooseGroup { get; set; } = null!;
    [FromTemplate] private BtnGoldGem Confirm { get; set; } = null!;

    /// <summary>Revives for watching an ad.</summary>
    [FromTemplate] private Button AdsConfirm { get; set; } = null!;

    [FromTemplate] private Text ReviveLimit { get; set; } = null!;

    /// <param name="acceptForAd">Called after the ad, with whether the player was allowed to skip it.</param>
    public void Show(ReviveConfig rules, bool isFree, Action accept, Action<bool> acceptForAd, Action decline)
    {
        (_isFree, _accept, _acceptForAd, _decline) = (isFree, accept, acceptForAd, decline);
        _timeLeft = _duration = rules.DecisionSeconds;
        Content.Key = isFree ? "revive_free" : "revive_paid";
        FreeButton.ActiveSelf = isFree;
        ReviveLimit.Content = isFree || ManagerModeBase.Instance is not { } battle
            ? ""
            : UtilityGame.Format("time_left".Localize(), rules.ReviveLimit - battle.ReviveNumber);
        ChooseGroup.ActiveSelf = !isFree;
        Confirm.Currency = rules.CostRevive.MoneyType;
        Confirm.Init((int)rules.CostRevive.Value);
        if (ResourcesUtil.Instance.IsEnough(rules.CostRevive)) Confirm.Active();
        else Confirm.UnActive();
    }

    public void ConfirmOnClick() => Decide(isRevived: true);

    public override void Close() => Decide(_isFree);

    protected override void OnCreated() => AdsConfirm.Clicked.Add(_ => AdsManager.Instance.WatchForReward("revive_campaign", isSkipped =>
    {
        _accept = () => _acceptForAd?.Invoke(isSkipped);
        ConfirmOnClick();
    }));

    /// <summary>The countdown stops during an ad and while the window has no focus.</summary>
    protected override void OnEveryFrame()
    {
        if (!IsOpened || _timeLeft <= 0 || AdsManager.Instance.IsShowing || !World.HasFocus) return;
        _timeLeft -= (float)Clock.FrameLength;
        Remaining.SetInstantly(Math.Max(0, _timeLeft / _duration));
        if (_timeLeft <= 0) Close();
    }

    private void Decide(bool isRevived)
    {
        if (!IsOpened) return;
        var chosen = isRevived ? _accept : _decline;
        (_accept, _decline) = (null, null);
        base.Close();
        chosen?.Invoke();
    }
}
