namespace Eightfold;

/// <summary>Ids of the mails to read, claim or delete, at most 255.</summary>
public sealed record MailIdsOutbound(List<string> MailIds) : Outbound
{
    public static List<string> Read(ByteBuf buffer)
    {
        var ids = new List<string>();
        for (var remaining = buffer.GetByte(); remaining > 0; remaining--) ids.Add(buffer.GetString(isShortString: true));
        return ids;
    }

    public void Serialize(ByteBuf buffer)
    {
        var count = Math.Min(MailIds.Count, ByteBuf.MaxListCount);
        buffer.PutByte((byte)count);
        for (var i = 0; i < count; i++) buffer.PutString(MailIds[i], isShortString: true);
    }
}

/// <summary>Ids of the mails that were read or deleted.</summary>
public class MailIdsInbound : ResultInbound
{
    public List<string> MailIds { get; private set; } = [];

    protected override void ReadAlways(ByteBuf buffer) => MailIds = MailIdsOutbound.Read(buffer);
}

/// <summary>Ids of the claimed mails, and the equipment that was attached to them.</summary>
public sealed class MailClaimInbound : MailIdsInbound
{
    public List<EquipmentPiece> EquipmentList { get; private set; } = [];

    protected override void ReadAlways(ByteBuf buffer)
    {
        var compressed = buffer.GetString(isShortString: false);
        EquipmentList = compressed.Length > 0 ? Json.Read<List<EquipmentPiece>>(StringCompressor.DecompressBase64(compressed)) ?? [] : [];
        base.ReadAlways(buffer);
    }
}
