namespace Eightfold;

/// <summary>The hero has fallen and may stand up again. Beginners do so by themselves when they wait.</summary>
public sealed class ModuleUIRevive : AnimatorUGUIPanel
{
    private const float Duration = 5;

    private Tween? _countdown;

    /// <summary>Time left to choose.</summary>
    [FromTemplate] private ProgressBar Remaining { get; set; } = null!;

    public override void Close()
    {
        if (!IsOpened) return;
        base.Close();
        (ManagerModeBase.Instance as ManagerPVEMode)?.RevivePlayer();
    }

    protected override void OnShow() =>
        _countdown = Object.Count(1, 0, Duration, Remaining.Jump).InRealTime().OnComplete(Close);

    protected override void OnHide() => _countdown?.Kill();
}
