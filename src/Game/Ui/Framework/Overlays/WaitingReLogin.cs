namespace Eightfold;

/// <summary>Waits until the player is logged in again.</summary>
public sealed class WaitingReLogin : IgnoreSystemPanel
{
    public void Show(Action? onSuccess, Action? onTimeOut, float timeOut) => Cover(onSuccess, onTimeOut, timeOut);

    protected override void OnCreated() => this.RegisterListener(EventID.Login, (_, code) =>
    {
        if (code is (int)LogicCode.SUCCESS) Success();
    });
}
