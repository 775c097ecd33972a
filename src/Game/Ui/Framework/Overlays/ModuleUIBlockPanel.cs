namespace Eightfold;

/// <summary>Blocks input during a process. Only code can close it, not the player.</summary>
public sealed class ModuleUIBlockPanel : ModuleNonAnimatorPanel
{
    private bool _canClose;

    public override bool CanClose => _canClose;

    public void SetOnClose()
    {
        _canClose = true;
        Withdraw();
    }

    protected override void OnShow() => _canClose = false;
}
