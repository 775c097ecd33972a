/*
 * Writes a cheat request as bytes: With puts the kind first, then an optional mail with random
 * gifts, then the caller's values. The parts follow each other without labels, so a change of
 * order or width here needs the same change in the reader.
 */
namespace Eightfold;

/// <summary>Serializes cheat requests.</summary>
public static class CheatWriting
{
    private const int Experience = 15, MostLevel = 20;

    private static readonly MoneyType[] Gifts = [MoneyType.AccountExp, MoneyType.Gold, MoneyType.Stamina, MoneyType.Gem];

    extension(CheatRequest request)
    {
        /// <summary>Creates the message. Values that are too large for their field are truncated.</summary>
        public UnknownOutbound With(params ReadOnlySpan<long> values)
        {
            // Shifting by the type gives each kind its own bit, so type 5 is sent as 32.
            var body = new UnknownOutbound().PutLong(1L << (int)request.Type);
            if (request.HasMail) WriteLetter(body);
            for (var i = 0; i < request.Values.Length; i++)
            {
                // A plain value uses the entry at its own index, so the caller must pass at least
                // one value for each of them.
                if (!request.Values[i].IsList)
                {
                    request.Values[i].Write(body, values[i]);
                    continue;
                }
                // The count lets the reader find the end of the list. For a list at index 1 and
                // four values it is 3. The list uses up the rest, so no value can follow it.
                body.PutByte(values.Length - i);
                foreach (var value in values[i..]) request.Values[i].Write(body, value);
            }
            return body;
        }
    }

    /// <summary>Adds a mail with some currency and a random piece of gear.</summary>
    private static void WriteLetter(UnknownOutbound body) => body
        .PutLongString($"subject {DateTime.Now:T}").PutLongString($"content {DateTime.Now:T}")
        .PutBool(true).PutLongString(
            Json.Write(Gifts.Select(money => new Reward { Type = TypeResources.Money, Id = (int)money, Value = Random.Shared.Next(100, 1000) })))
        .PutBool(true).PutLongString(Json.Write(new[] { DrawPiece() }))
        .PutByte(0);

    /// <summary>Creates random gear. The server assigns the unique id.</summary>
    private static PlayerEquipment DrawPiece()
    {
        var gear = ItemRecords.Of(TypeResources.Equipment)!.All.ToArray();
        var kind = gear[Random.Shared.Next(gear.Length)];
        return new PlayerEquipment
        {
            Id = kind.Id, Exp = Experience, Level = Random.Shared.Next(MostLevel),
            MainValue = Loaders.MainOpts.Get()!.Find((int)kind.Slot, kind.Rarity)!.Value.Max,
        };
    }
}
