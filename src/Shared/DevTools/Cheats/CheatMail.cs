/*
 * Decodes a mail in the order of its fields; each reward list is read only if the flag before it
 * is set.
 */
namespace Eightfold;

/// <summary>Reads a mail that developers send to themselves.</summary>
public static class CheatMail
{
    public static PlayerMail Read(ByteBuf body)
    {
        // Initialisers run as written, so the subject key is read first.
        var mail = new PlayerMail { SubjectKey = body.GetString(isShortString: false), ContentKey = body.GetString(isShortString: false) };
        if (body.GetBool()) mail.ResourceRewards = Read<MailAttachment>(body);
        if (body.GetBool()) mail.EquipmentRewards = Read<EquipmentPiece>(body);
        mail.ExpiryDays = body.GetByte();
        return mail;
    }

    private static List<T> Read<T>(ByteBuf body) => Json.Read<List<T>>(body.GetString(isShortString: false)) ?? [];
}
