namespace Eightfold;

/// <summary>Which mails are meant; a request has room for 255.</summary>
public sealed record MailIdsOutbound(List<string> MailIds) : Outbound
{
    public static List<string> Read(ByteBuf buffer)
    {
        var ids = new List<string>();
        for (var left = buffer.GetByte(); left > 0; left--) ids.Add(buffer.GetString(isShortString: true));
        return ids;
    }

    public void Serialize(ByteBuf buffer)
    {
        var count = Math.Min(MailIds.Count, ByteBuf.LongestList);
        buffer.PutByte((byte)count);
        for (var i = 0; i < count; i++) buffer.PutString(MailIds[i], isShortString: true);
    }
}

/// <summary>The mails that were read or deleted.</summary>
public class MailIdsInbound : AbstractLogicCode
{
    public List<string> MailIds { get; private set; } = [];

    protected override void ReadAlways(ByteBuf buffer) => MailIds = MailIdsOutbound.Read(buffer);
}

/// <summary>The mails that were claimed, and the equipment of all of them together.</summary>
public sealed class MailClaimInBound : MailIdsInbound
{
    public List<PlayerEquipment> EquipmentList { get; private set; } = [];

    protected override void ReadAlways(ByteBuf buffer)
    {
        var packed = buffer.GetString(isShortString: false);
        EquipmentList = packed.Length > 0 ? Json.Read<List<PlayerEquipment>>(StringCompressor.DecompressString(packed)) ?? [] : [];
        base.ReadAlways(buffer);
    }
}
