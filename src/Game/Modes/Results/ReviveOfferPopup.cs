namespace Eightfold;

/// <summary>Popup that offers to revive the heroes. When time runs out, a free revival is accepted and a paid one declined.</summary>
public sealed class ReviveOfferPopup : AnimatedPanel
{
    private Action? _accept;
    private Action<bool>? _acceptForAd;
    private Action? _decline;
    private bool _isFree;
    private float _decisionSeconds;
    private float _timeLeft;

    [FromTemplate] private Text Content { get; set; } = null!;

    /// <summary>Time left to decide.</summary>
    [FromTemplate] private ProgressBar TimeLeftBar { get; set; } = null!;

    [FromTemplate] private SceneObject FreeButton { get; set; } = null!;
    [FromTemplate] private SceneObject PaidOptions { get; set; } = null!;
    [FromTemplate] private GoldOrGemButton PayButton { get; set; } = null!;

    /// <summary>Revives for watching an ad.</summary>
    [FromTemplate] private Button AdButton { get; set; } = null!;

    [FromTemplate] private Text RevivalsLeft { get; set; } = null!;

    /// <param name="acceptForAd">Called after the ad. The argument tells whether the ad was skipped.</param>
    public void Show(ReviveConfig rules, bool isFree, Action accept, Action<bool> acceptForAd, Action decline)
    {
        (_isFree, _accept, _acceptForAd, _decline) = (isFree, accept, acceptForAd, decline);
        _timeLeft = _decisionSeconds = rules.DecisionSeconds;
        Content.Key = isFree ? "revive_free" : "revive_paid";
        FreeButton.ActiveSelf = isFree;
        RevivalsLeft.Content = isFree || ManagerModeBase.Instance is not { } battle
            ? ""
            : UtilityGame.Format("time_left".Localize(), rules.MaxRevivals - battle.ReviveCount);
        PaidOptions.ActiveSelf = !isFree;
        PayButton.Currency = rules.Cost.MoneyType;
        PayButton.Init((int)rules.Cost.Value);
        if (ResourcesUtil.Instance.CanAfford(rules.Cost)) PayButton.Enable();
        else PayButton.Disable();
    }

    /// <summary>Accepts the revival.</summary>
    public void ConfirmOnClick() => Decide(isRevived: true);

    public override void Close() => Decide(_isFree);

    protected override void OnCreated() => AdButton.Clicked.Add(_ => AdsManager.Instance.WatchForReward(StageBattle.Land.ReviveAdPlacement, isSkipped =>
    {
        _accept = () => _acceptForAd?.Invoke(isSkipped);
        ConfirmOnClick();
    }));

    /// <summary>The countdown stops during an ad and while the window has no focus.</summary>
    protected override void OnEveryFrame()
    {
        if (!IsOpened || _timeLeft <= 0 || AdsManager.Instance.IsShowing || !World.HasFocus) return;
        _timeLeft -= (float)Clock.FrameLength;
        TimeLeftBar.SetInstantly(Math.Max(0, _timeLeft / _decisionSeconds));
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
