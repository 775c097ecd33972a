namespace Eightfold;

/// <summary>Keeps the player on a screen until what runs there is done: only code closes it.</summary>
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
