/*
 * Builds the outbound message for a cheat request. CreateMessage writes the kind, then the mail if
 * the request has one, then the values, and returns the builder unsent. Nothing in the message
 * names its fields, so their order and widths must match what the receiver reads.
 */
namespace Eightfold;

/// <summary>Serializes cheat requests.</summary>
public static class CheatRequestExtensions
{
    private const int GearExp = 15, MaxGearLevel = 20;

    private static readonly MoneyType[] MailCurrencies = [MoneyType.AccountExp, MoneyType.Gold, MoneyType.Stamina, MoneyType.Gem];

    extension(CheatRequest request)
    {
        /// <summary>Creates the message. Values that are too large for their field are truncated.</summary>
        public OutboundBuilder CreateMessage(params ReadOnlySpan<long> values)
        {
            // The kind travels as a single set bit: a type numbered 3 is sent as 8. A long has
            // room for types 0 to 63.
            var body = new OutboundBuilder().PutLong(1L << (int)request.Type);
            if (request.HasMail) WriteMail(body);
            for (var i = 0; i < request.Parameters.Length; i++)
            {
                if (!request.Parameters[i].IsList)
                {
                    request.Parameters[i].Write(body, values[i]);
                    continue;
                }
                // A list takes all values from its own index on, preceded by their count in one
                // byte: with five values and the list at index 2, it writes 3 and then the last
                // three. It must therefore be the last parameter.
                body.PutByte(values.Length - i);
                foreach (var value in values[i..]) request.Parameters[i].Write(body, value);
            }
            return body;
        }
    }

    /// <summary>Adds a mail with some currency and a random piece of gear.</summary>
    private static void WriteMail(OutboundBuilder body) => body
        .PutLongString($"subject {DateTime.Now:T}").PutLongString($"content {DateTime.Now:T}")
        .PutBool(true).PutLongString(
            Json.Write(MailCurrencies.Select(money =>
                new MailAttachment { Type = ResourceType.Money, Id = (int)money, Amount = Random.Shared.Next(100, 1000) })))
        .PutBool(true).PutLongString(Json.Write(new[] { CreateRandomGear() }))
        .PutByte(0);

    /// <summary>Creates random gear. The server assigns the unique id.</summary>
    private static EquipmentPiece CreateRandomGear()
    {
        var gear = ItemRecords.Of(ResourceType.Equipment)!.All.ToArray();
        var record = gear[Random.Shared.Next(gear.Length)];
        // The upper bound of Next is exclusive, so levels run from 0 to 19.
        return new EquipmentPiece
        {
            Id = record.Id, Exp = GearExp, Level = Random.Shared.Next(MaxGearLevel),
            MainStatValue = AssetPaths.MainStatRanges.Get()!.Find((int)record.Slot, record.Rarity)!.ValueRange.Max,
        };
    }
}
