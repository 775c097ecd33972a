/*
 * Writes a random test letter into a request and reads a letter from a buffer. Both use one order:
 * subject, content, a flag and JSON for resources, a flag and JSON for gear, then a byte for the
 * days, so Write and Read must change together.
 */
namespace Eightfold;

/// <summary>A letter that developers have sent to themselves, with some money and a piece of gear.</summary>
public static class CheatLetter
{
    private const int Experience = 15, MostLevel = 20;

    /// <summary>
    /// Each kind gets a random amount from 100 to 999, as the upper bound of Next is exclusive.
    /// </summary>
    private static readonly MoneyType[] Gifts = [MoneyType.AccountExp, MoneyType.Gold, MoneyType.Stamina, MoneyType.Gem];

    public static void Write(UnknownOutbound body) => body
        .PutLongString($"subject {DateTime.Now:T}").PutLongString($"content {DateTime.Now:T}")
        .PutBool(true).PutLongString(Json.Write(Gifts.Select(money => new Reward { Type = TypeResources.Money, Id = (int)money, Value = Random.Shared.Next(100, 1000) })))
        .PutBool(true).PutLongString(Json.Write(new[] { DrawPiece() }))
        .PutByte(0);

    public static PlayerMail Read(ByteBuf body)
    {
        var mail = new PlayerMail { Subject = body.GetString(isShortString: false), Content = body.GetString(isShortString: false) };
        if (body.GetBool()) mail.ResourcesRewards = Read<Reward>(body);
        if (body.GetBool()) mail.EquipmentRewards = Read<PlayerEquipment>(body);
        mail.DayExpire = body.GetByte();
        return mail;
    }

    /// <summary>
    /// Turns a JSON null into an empty list.
    /// </summary>
    private static List<T> Read<T>(ByteBuf body) => Json.Read<List<T>>(body.GetString(isShortString: false)) ?? [];

    /// <summary>Its own number it gets from the server.</summary>
    private static PlayerEquipment DrawPiece()
    {
        var gear = ItemRecords.Of(TypeResources.Equipment)!.All.ToArray();
        var kind = gear[Random.Shared.Next(gear.Length)];
        // The main value is the highest for the type and rarity, so the table must have an entry
        // for that pair.
        return new PlayerEquipment
        {
            Id = kind.Id, Exp = Experience, Level = Random.Shared.Next(MostLevel), MainValue = Loaders.MainOpts.Get()!.Find((int)kind.ItemType, kind.Rarity)!.Value.Max,
        };
    }
}
