using Eightfold.Server;

namespace Eightfold.Server.Tests;

public class GameServerTests
{
    private sealed class ServerList : AbstractLogicCode
    {
        public int Count { get; private set; }

        protected override void ReadOnSuccess(ByteBuf buffer) => Count = buffer.GetShort();
    }

    [Fact]
    public void AClientGetsItsAnswersAndItsEcho()
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        using var server = new GameServer(new ServerOptions(folder.Path));
        var answers = new List<string>();
        var connector = new Connector();
        connector.Initialize(new ConnectorOptions("127.0.0.1", server.Port));
        connector.RegisterReceiver(OpCode.SERVER_GET_LIST, new ServerList(), answer => answers.Add($"{answer.LogicCode} {answer.Count}"));
        connector.RegisterReceiver(OpCode.MAIL_READ, new ServerList(), answer => answers.Add(answer.LogicCode.ToString()));
        connector.OnConnected = () =>
        {
            connector.Ping();
            connector.Send(OpCode.SERVER_GET_LIST);
            connector.Send(OpCode.MAIL_READ);
        };
        connector.Connect();
        world.StepUntil(() => answers.Count == 2 && connector.LatestLatency > 0);
        Assert.Equal("SUCCESS 1", answers[0]);
        Assert.NotEqual("SUCCESS", answers[1]);
        connector.Disconnect();
    }
}
