namespace Eightfold.Server;

/// <summary>What a connection needs before and beside the account.</summary>
public sealed class ConnectionFeature : Feature
{
    private const int Ping = 0;

    public ConnectionFeature()
    {
        OnConnection(Ping, request => request.Answer.PutByte(request.Body.GetByte()));
        OnAnybody(OpCode.SERVER_GET_LIST, GetServerList);
    }

    private static LogicCode GetServerList(Request request)
    {
        request.Answer.PutShort(1);
        request.Answer.PutShort(1);
        request.Answer.PutShort(0);
        return LogicCode.SUCCESS;
    }
}
