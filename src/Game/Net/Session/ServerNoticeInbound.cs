namespace Eightfold;

/// <summary>Notification about changes on the server, as a bit mask of <see cref="NotificationType"/>.</summary>
public sealed class ServerNoticeInbound : Inbound
{
    /// <summary>Types from this number on are only raised by the client itself.</summary>
    private const int FirstClientType = 100;

    private PlayerDataMask _typeMask;

    /// <summary>In ascending order, without types that this version of the client doesn't know.</summary>
    public IEnumerable<NotificationType> Types =>
        Enum.GetValues<NotificationType>().TakeWhile(type => (int)type < FirstClientType).Where(type => _typeMask.Has((int)type));

    public void Deserialize(ByteBuf buffer) => _typeMask = PlayerDataMask.Read(buffer);
}
