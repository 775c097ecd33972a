namespace Eightfold;

/// <summary>Response with the servers on which a new account can be created.</summary>
public sealed class ServerListInbound : ResultInbound
{
    /// <summary>The keys are the server ids. The values aren't used.</summary>
    public Dictionary<int, int> ServerList { get; private set; } = [];

    /// <summary>Highest server id received so far; −1 if none.</summary>
    public int DefaultServerId { get; private set; } = -1;

    protected override void ReadAlways(ByteBuf buffer)
    {
        ServerList = [];
        for (var left = buffer.GetShort(); left > 0; left--)
        {
            var id = buffer.GetShort();
            ServerList[id] = buffer.GetShort();
            DefaultServerId = Math.Max(DefaultServerId, id);
        }
    }
}
