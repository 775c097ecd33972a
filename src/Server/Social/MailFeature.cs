namespace Eightfold.Server;

/// <summary>Delivers mails, and grants their attachments once.</summary>
public sealed class MailFeature : Feature
{
    /// <summary>Maximum mails in a mailbox, so that they fit into one message.</summary>
    private const int MaxMails = 100;

    /// <summary>Maximum pieces of gear in the mails that are sent. The message has space for about 1000.</summary>
    private const int MaxSentGear = 800;

    private const int MaxReceipts = 50;

    public MailFeature()
    {
        RegisterPart(PlayerDataType.MAIL, SendMailbox);
        On(OpCode.MAIL_READ, MarkRead);
        On(OpCode.MAIL_DELETE, Delete);
        On(OpCode.MAIL_REWARD_CLAIM, Claim);
    }

    /// <summary>Delivers a mail, and notifies the player if online.</summary>
    public void Send(Account account, PlayerMail mail)
    {
        (mail.Id, mail.CreatedTime) = (Guid.NewGuid().ToString("N"), Server.Now);
        DrawAttachments(account, mail);
        var mails = account.Get<PlayerMailbox>().GeneralMails;
        mails.Insert(0, mail);
        if (mails.Count > MaxMails) RemoveOldest(mails);
        Server.Notify(account, NotificationType.MAIL_CHANGED);
    }

    /// <summary>Adds the receipt of a purchase. The purchased items were already granted, so there is nothing to claim.</summary>
    public void AddReceipt(Account account, PlayerMail receipt)
    {
        (receipt.Id, receipt.CreatedTime, receipt.State, receipt.ClaimOrReadTime) = (Guid.NewGuid().ToString("N"), Server.Now, MailState.Claimed, Server.Now);
        var receipts = account.Get<PlayerMailbox>().PurchaseMails;
        receipts.Insert(0, receipt);
        if (receipts.Count > MaxReceipts) receipts.RemoveAt(MaxReceipts);
    }

    protected internal override void InitializeAccount(Account account)
    {
        foreach (var mail in Server.GetTable<WelcomeMails>("conf/mail/first_mails").CreateMails()) Send(account, mail);
    }

    protected internal override void BeginDay(Account account)
    {
        var mails = account.Get<PlayerMailbox>().GeneralMails;
        mails.RemoveAll(mail => mail.ExpiryDays > 0 && mail.ExpireTime <= Server.Now);
        foreach (var mail in mails.Where(mail => mail.State != MailState.Claimed)) DrawAttachments(account, mail);
    }

    /// <summary>Sends the mailbox. Mails with too much gear for one message are left out until the player has claimed others.</summary>
    private static void SendMailbox(Request request)
    {
        var (mailbox, gearCount) = (request.Account.Get<PlayerMailbox>(), 0);
        var excess = mailbox.GeneralMails.Where(mail => mail.EquipmentRewards.Count > 0).OrderBy(mail => mail.State)
            .Where(mail => (gearCount += mail.EquipmentRewards.Count) > MaxSentGear).ToList();
        request.Answer.PutJson(new PlayerMailbox { GeneralMails = [.. mailbox.GeneralMails.Except(excess)], PurchaseMails = mailbox.PurchaseMails });
    }

    /// <summary>
    /// Draws random gear when the mail is delivered, so that the space it needs is known when it is claimed. A costume
    /// that the player already owns is replaced by its compensation.
    /// </summary>
    private void DrawAttachments(Account account, PlayerMail mail)
    {
        var undrawn = mail.ResourceRewards.FindAll(reward => reward.Type is ResourceType.RandomItem or ResourceType.Equipment or ResourceType.Costume);
        if (undrawn.Count == 0) return;
        var drawn = Server.Rewards.Create(account, undrawn.Select(reward => reward.ToResource()));
        mail.ResourceRewards = [.. mail.ResourceRewards.Except(undrawn), .. drawn.Resources.Select(reward => MailAttachment.Of(reward))];
        mail.EquipmentRewards.AddRange(drawn.Equipment);
    }

    /// <summary>
    /// Removes the oldest mail without unclaimed attachments. If there is none, the attachments of the oldest mail are
    /// moved to a newer one, if possible with the same subject. The gear of a mail can only be claimed together, so mails
    /// with gear are kept as long as possible, and then share it evenly.
    /// </summary>
    private static void RemoveOldest(List<PlayerMail> mails)
    {
        if (mails.FindLast(mail => !mail.HasAttachment || mail.State == MailState.Claimed) is { } finishedMail)
        {
            mails.Remove(finishedMail);
            return;
        }
        var oldest = mails.FindLast(mail => mail.EquipmentRewards.Count == 0 && mail != mails[0]) ?? mails[^1];
        mails.Remove(oldest);
        var target = mails.OrderBy(mail => mail.SubjectKey != oldest.SubjectKey).ThenBy(mail => mail.EquipmentRewards.Count).First();
        target.EquipmentRewards.AddRange(oldest.EquipmentRewards);
        target.ResourceRewards = Resource.Combine(target.ResourceRewards.Concat(oldest.ResourceRewards).Select(reward => reward.ToResource()))
            .ConvertAll(reward => MailAttachment.Of(reward));
    }

    private LogicCode MarkRead(Request request) => ApplyToMails(request, mail => !mail.HasAttachment, (_, mail) =>
    {
        if (mail.State == MailState.New) (mail.State, mail.ClaimOrReadTime) = (MailState.Read, Server.Now);
    });

    /// <summary>Deletes mails, except for unread ones and those with unclaimed attachments.</summary>
    private LogicCode Delete(Request request) =>
        ApplyToMails(request, mail => mail.State != MailState.New, (mailbox, mail) => mailbox.Remove(mail.Id));

    private static LogicCode ApplyToMails(Request request, Predicate<PlayerMail> filter, Action<PlayerMailbox, PlayerMail> change)
    {
        var mailbox = request.Account.Get<PlayerMailbox>();
        var mails = FindRequestedMails(request, filter);
        foreach (var mail in mails) change(mailbox, mail);
        new MailIdsOutbound(mails.ConvertAll(mail => mail.Id)).Serialize(request.Answer);
        return mails.Count > 0 ? LogicCode.SUCCESS : LogicCode.INVALID_INPUT_DATA;
    }

    /// <summary>
    /// Claims the attachments of all given mails or, if the bag can't hold their gear, of none. Mails without
    /// attachments become read.
    /// </summary>
    private LogicCode Claim(Request request)
    {
        var mails = FindRequestedMails(request, mail => mail.State != mail.FinalState);
        var inventory = request.Account.Bag;
        var equipment = mails.SelectMany(mail => mail.EquipmentRewards).ToList();
        var code = mails.Count == 0 ? LogicCode.INVALID_INPUT_DATA
            : equipment.Count > inventory.FreeSlots(Server.RuleBook) ? LogicCode.ITEM_FULL_SLOT
            : LogicCode.SUCCESS;
        if (code != LogicCode.SUCCESS)
        {
            request.Answer.PutJson(Array.Empty<EquipmentPiece>());
            new MailIdsOutbound([]).Serialize(request.Answer);
            return code;
        }
        foreach (var mail in mails) (mail.State, mail.ClaimOrReadTime) = (mail.FinalState, Server.Now);
        foreach (var piece in equipment) piece.UId = ++inventory.LastUniqueId;
        Server.Treasury.Give(request.Account, new FullReward
        {
            Equipment = equipment,
            // A costume may have been acquired since the mail was delivered.
            Resources = request.Account.ReplaceDuplicateCostumes(mails.SelectMany(mail => mail.ResourceRewards).Select(reward => reward.ToResource())),
        });
        request.Answer.PutJson(equipment);
        new MailIdsOutbound(mails.ConvertAll(mail => mail.Id)).Serialize(request.Answer);
        return LogicCode.SUCCESS;
    }

    private static List<PlayerMail> FindRequestedMails(Request request, Predicate<PlayerMail> filter)
    {
        var ids = MailIdsOutbound.Read(request.Body);
        return [.. request.Account.Get<PlayerMailbox>().All.Where(mail => ids.Contains(mail.Id) && filter(mail))];
    }
}
