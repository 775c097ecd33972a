namespace Eightfold;

/// <summary>The requests and answers of one feature on one connection; made anew with every connection.</summary>
public abstract class AbstractHandler(Connector connector)
{
    protected Connector Connector => connector;

    protected void RegisterReceiver<T>(OpCode opCode, T inbound, Action<T>? onReceived) where T : Inbound =>
        connector.RegisterReceiver(opCode, inbound, onReceived);

    /// <summary>Sends a request of the logged-in player, see <see cref="NetworkController.TryResend"/>.</summary>
    protected static void TryResend(OpCode opCode, Outbound? outbound = null) =>
        NetworkController.Instance.TryResend(opCode, outbound ?? new UnknownOutbound());
}
