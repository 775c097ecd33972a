namespace Eightfold;

/// <summary>Panel that blocks all input until code closes it. The player can't close it.</summary>
public sealed class ModuleUIBlockPanel : UnanimatedPanel
{
    private bool _canClose;

    public override bool CanClose => _canClose;

    public void ForceClose()
    {
        _canClose = true;
        CloseThis();
    }

    protected override void OnShow() => _canClose = false;
}
