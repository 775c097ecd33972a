namespace Eightfold;

/// <summary>The servers that a new account can choose from.</summary>
public sealed class ServerListInbound : AbstractLogicCode
{
    /// <summary>By id.</summary>
    public Dictionary<int, int> ServerList { get; private set; } = [];

    /// <summary>The highest id that was ever listed; -1 before.</summary>
    public int DefaultServer { get; private set; } = -1;

    protected override void ReadAlways(ByteBuf buffer)
    {
        ServerList = [];
        for (var left = buffer.GetShort(); left > 0; left--)
        {
            var id = buffer.GetShort();
            ServerList[id] = buffer.GetShort();
            DefaultServer = Math.Max(DefaultServer, id);
        }
    }
}
