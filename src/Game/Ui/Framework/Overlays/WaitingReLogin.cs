namespace Eightfold;

/// <summary>Waits until the player is logged in again.</summary>
public sealed class WaitingReLogin : IgnoreSystemPanel
{
    public void Show(Action? onSuccess, Action? onTimeOut, float timeOut) => Cover(onSuccess, onTimeOut, timeOut);

    protected override void OnCreated() => SessionSignals.Login.Listen(this, code =>
    {
        if (code == LogicCode.SUCCESS) Success();
    });
}
