namespace Eightfold;

/// <summary>Shows a text or a row of rewards for some seconds. A new toast replaces the previous one.</summary>
public sealed class ToastPopup : SceneComponent
{
    /// <summary>A panel that opens within this time after the rewards doesn't close their toast.</summary>
    private const double MinRewardSeconds = 0.5;

    private Routine? _closeRoutine;
    private SceneObject? _visibleToast;
    private double _shownAt;

    [FromTemplate] private SceneObject ToastPanel { get; set; } = null!;
    [FromTemplate] private Text ContentText { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;
    [FromTemplate] private Transform TopPoint { get; set; } = null!;
    [FromTemplate] private Transform MidPoint { get; set; } = null!;

    public void OpenToast(bool isCentered, string content, float seconds)
    {
        if (!IsActive) return;
        ContentText.Content = content;
        ToastPanel.Transform.SetParent(isCentered ? MidPoint : TopPoint, keepWorldPose: false);
        Show(ToastPanel, seconds);
    }

    public void OpenToastRewards(IReadOnlyList<Resource> rewards, float seconds)
    {
        if (!IsActive) return;
        Rewards.ShowRewards(rewards);
        Show(Rewards.Object, seconds);
    }

    public void CloseToast()
    {
        _closeRoutine?.Stop();
        _visibleToast.OrNull()?.ActiveSelf = false;
    }

    /// <summary>
    /// Closes the toast when a panel opens. Rewards stay visible for a minimum time. A text is closed only if it is in
    /// the middle of the screen and the panel is a message, which appears in the same position.
    /// </summary>
    protected override void OnCreated() => MenuSignals.PanelToggled.Listen(this, panel =>
    {
        var isObstructing = _visibleToast == Rewards.Object ? World.Time.UnscaledNow - _shownAt > MinRewardSeconds
            : ToastPanel.Transform.Parent == MidPoint
                && panel.WindowType is PanelType.Dialog or PanelType.DialogWithTitle or PanelType.QuestionWithRewards;
        if (panel.IsOpened && isObstructing) CloseToast();
    });

    private void Show(SceneObject panel, float seconds)
    {
        CloseToast();
        SoundManager.Instance.PlaySound(SoundType.Notification);
        (_visibleToast, _shownAt) = (panel, World.Time.UnscaledNow);
        panel.ActiveSelf = true;
        _closeRoutine = After(Wait.RealSeconds(seconds), () => panel.Get<ShowHideAnimation>()!.Hide());
    }
}
