namespace Eightfold;

/// <summary>Waits for the answer to one request.</summary>
public sealed class WaitingOpCode : IgnoreSystemPanel
{
    private OpCode _awaited;

    public void Show(OpCode opCode, Action? onSuccess, Action? onTimeOut, float timeOut)
    {
        _awaited = opCode;
        Cover(onSuccess, onTimeOut, timeOut);
    }

    protected override void OnCreated() => SessionSignals.ReceiveOpCode.Listen(this, opCode =>
    {
        if (opCode == _awaited) Success();
    });
}
