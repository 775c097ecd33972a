namespace Eightfold;

/// <summary>A line that comes, is read and goes. There is one at a time: a new one takes the place of the old.</summary>
public sealed class ToastPopup : SceneComponent
{
    private Routine? _closing;

    [FromTemplate]
    private SceneObject ToastPanel { get; set; } = null!;

    [FromTemplate]
    private Text ContentText { get; set; } = null!;

    [FromTemplate]
    private Transform TopPoint { get; set; } = null!;

    [FromTemplate]
    private Transform MidPoint { get; set; } = null!;

    public void OpenToast(bool inMidPoint, string content, float timeDelayToClose)
    {
        if (!IsActive) return;
        CloseToastImmediate();
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.Notification);
        ContentText.Content = content;
        ToastPanel.Transform.SetParent(inMidPoint ? MidPoint : TopPoint, keepWorldPose: false);
        ToastPanel.ActiveSelf = true;
        _closing = After(Wait.RealSeconds(timeDelayToClose), () => ToastPanel.Get<Appearance>()!.Leave());
    }

    public void CloseToastImmediate()
    {
        _closing?.Stop();
        ToastPanel.ActiveSelf = false;
    }
}
