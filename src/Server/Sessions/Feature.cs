namespace Eightfold.Server;

/// <summary>The operations of one feature. They run one after the other, never at once.</summary>
public abstract class Feature
{
    internal Dictionary<int, Operation> Operations { get; } = [];

    /// <summary>An operation of logged-in players; its result code goes before what it wrote into the answer.</summary>
    protected void On(OpCode opCode, Func<Request, LogicCode> handle) =>
        Operations.Add((int)opCode, new Operation(handle, NeedsLogin: true, HasLogicCode: true));

    /// <summary>The same before the login.</summary>
    protected void OnAnybody(OpCode opCode, Func<Request, LogicCode> handle) =>
        Operations.Add((int)opCode, new Operation(handle, NeedsLogin: false, HasLogicCode: true));

    /// <summary>The few messages of the connection itself, which carry no result code.</summary>
    protected void OnConnection(int opCode, Action<Request> handle) =>
        Operations.Add(opCode, new Operation(request =>
        {
            handle(request);
            return LogicCode.SUCCESS;
        }, NeedsLogin: false, HasLogicCode: false));
}

internal sealed record Operation(Func<Request, LogicCode> Handle, bool NeedsLogin, bool HasLogicCode);
