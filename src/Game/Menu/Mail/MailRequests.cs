namespace Eightfold;

/// <summary>Sends requests to read, claim and delete mails. The local mailbox is already updated when the signal about it is posted.</summary>
public static class MailRequests
{
    private static PlayerMailbox Mailbox => DataAccountPlayer.PlayerMailbox!;

    public static void Read(List<string> mailIds) =>
        Ask(OpCode.MAIL_READ, mailIds, answer => Mailbox.MarkRead(answer.MailIds), AccountSignals.MailRead);

    public static void Delete(List<string> mailIds) =>
        Ask(OpCode.MAIL_DELETE, mailIds, answer => Mailbox.Remove(answer.MailIds), AccountSignals.MailDeleted);

    /// <summary>Claims the rewards of mails. If the bag has too few free slots for the equipment, it shows a message instead.</summary>
    public static void Claim(List<string> mailIds)
    {
        var mails = Mailbox.GeneralMails.FindAll(mail => mailIds.Contains(mail.Id));
        var pieceCount = mails.Sum(mail => mail.EquipmentRewards.Count);
        if (pieceCount == 0 || DataAccountPlayer.PlayerInventory!.HasSpaceFor(pieceCount))
            // Accesses the mailbox again, because it may have been reloaded since the request.
            Ask(OpCode.MAIL_REWARD_CLAIM, mailIds, answer => Mailbox.Claim(answer), AccountSignals.MailClaimed);
        else PopupManager.Instance.ShowFullBag();
    }

    extension(PlayerMail mail)
    {
        /// <summary>Performs the action of the mail's button: claims or reads a new mail, deletes an old one.</summary>
        public void PerformAction()
        {
            if (mail.State != MailState.New) Delete([mail.Id]);
            else if (mail.HasAttachment) Claim([mail.Id]);
            else Read([mail.Id]);
        }
    }

    private static void Ask<T>(OpCode opCode, List<string> mailIds, Action<T> apply, Signal<T> done) where T : MailIdsInbound, new() =>
        Requests.Ask<T>(opCode, new MailIdsOutbound(mailIds), answer =>
        {
            apply(answer);
            done.Post(answer);
        });
}
