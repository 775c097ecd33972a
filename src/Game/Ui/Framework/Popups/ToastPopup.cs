namespace Eightfold;

/// <summary>A line, or a strip of rewards, that comes, is read and goes. There is one at a time: a new one takes the place of the old.</summary>
public sealed class ToastPopup : SceneComponent
{
    private Routine? _closing;
    private SceneObject? _shown;

    [FromTemplate]
    private SceneObject ToastPanel { get; set; } = null!;

    [FromTemplate]
    private Text ContentText { get; set; } = null!;

    [FromTemplate]
    private ModuleShowRewards Rewards { get; set; } = null!;

    [FromTemplate]
    private Transform TopPoint { get; set; } = null!;

    [FromTemplate]
    private Transform MidPoint { get; set; } = null!;

    public void OpenToast(bool inMidPoint, string content, float timeDelayToClose)
    {
        if (!IsActive) return;
        ContentText.Content = content;
        ToastPanel.Transform.SetParent(inMidPoint ? MidPoint : TopPoint, keepWorldPose: false);
        Show(ToastPanel, timeDelayToClose);
    }

    public void OpenToastRewards(IReadOnlyList<Resource> rewards, float timeDelayToClose)
    {
        if (!IsActive) return;
        Rewards.GenerateRewards(rewards);
        Show(Rewards.Object, timeDelayToClose);
    }

    public void CloseToastImmediate()
    {
        _closing?.Stop();
        _shown.OrNull()?.ActiveSelf = false;
    }

    private void Show(SceneObject panel, float seconds)
    {
        CloseToastImmediate();
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.Notification);
        _shown = panel;
        panel.ActiveSelf = true;
        _closing = After(Wait.RealSeconds(seconds), () => panel.Get<Appearance>()!.Leave());
    }
}
