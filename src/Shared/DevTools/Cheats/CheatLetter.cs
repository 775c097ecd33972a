/*
 * Rebuilds a mail from a request body strictly in field order: two strings, two optional JSON
 * lists, then one byte of days.
 */
namespace Eightfold;

/// <summary>A letter that developers have sent to themselves.</summary>
public static class CheatLetter
{
    public static PlayerMail Read(ByteBuf body)
    {
        var mail = new PlayerMail { Subject = body.GetString(isShortString: false), Content = body.GetString(isShortString: false) };
        if (body.GetBool()) mail.ResourcesRewards = Read<Reward>(body);
        if (body.GetBool()) mail.EquipmentRewards = Read<PlayerEquipment>(body);
        mail.DayExpire = body.GetByte();
        return mail;
    }

    /// <summary>
    /// When the JSON yields null the list is empty, never null.
    /// </summary>
    private static List<T> Read<T>(ByteBuf body) => Json.Read<List<T>>(body.GetString(isShortString: false)) ?? [];
}
