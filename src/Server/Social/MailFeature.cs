namespace Eightfold.Server;

/// <summary>Brings mails, and hands out once what is attached to them.</summary>
public sealed class MailFeature : Feature
{
    /// <summary>More don't fit into one message.</summary>
    private const int Most = 100;

    private const int MostReceipts = 50;

    public MailFeature()
    {
        Sends<PlayerMailbox>(PlayerDataType.MAIL);
        On(OpCode.MAIL_READ, Read);
        On(OpCode.MAIL_DELETE, Delete);
        On(OpCode.MAIL_REWARD_CLAIM, Claim);
    }

    /// <summary>Puts it into the mailbox and tells the player, if he is there.</summary>
    public void Send(Account account, PlayerMail mail)
    {
        (mail.Id, mail.CreatedTime) = (Guid.NewGuid().ToString("N"), Server.Now);
        Unwrap(account, mail);
        var mails = account.Get<PlayerMailbox>().PlayerMails;
        mails.Insert(0, mail);
        if (mails.Count > Most) MakeRoom(mails);
        Server.Notify(account, NotificationType.MAIL_CHANGED);
    }

    /// <summary>Tells what was paid for. The player has it already, so nothing is left to claim.</summary>
    public void File(Account account, PlayerMail receipt)
    {
        (receipt.Id, receipt.CreatedTime, receipt.State, receipt.ClaimOrReadTime) = (Guid.NewGuid().ToString("N"), Server.Now, MailState.Claimed, Server.Now);
        var receipts = account.Get<PlayerMailbox>().TransactionMails;
        receipts.Insert(0, receipt);
        if (receipts.Count > MostReceipts) receipts.RemoveAt(MostReceipts);
    }

    protected internal override void Prepare(Account account)
    {
        foreach (var mail in Server.Rules<FirstMails>("conf/mail/first_mails").Write()) Send(account, mail);
    }

    protected internal override void BeginDay(Account account)
    {
        var mails = account.Get<PlayerMailbox>().PlayerMails;
        mails.RemoveAll(mail => mail.DayExpire > 0 && mail.ExpireTime <= Server.Now);
        foreach (var mail in mails.Where(mail => mail.State != MailState.Claimed)) Unwrap(account, mail);
    }

    /// <summary>
    /// Gear lies in a mail as it is, so that whoever claims it has it, and room for it: what is left to luck is drawn before. Who has a
    /// costume already finds what he gets for it.
    /// </summary>
    private void Unwrap(Account account, PlayerMail mail)
    {
        var wrapped = mail.ResourcesRewards.FindAll(gift => gift.Type is TypeResources.RandomItem or TypeResources.Equipment or TypeResources.Costume);
        if (wrapped.Count == 0) return;
        var drawn = Server.Rewards.Make(account, wrapped.Select(gift => gift.ConvertToResource()));
        mail.ResourcesRewards = [.. mail.ResourcesRewards.Except(wrapped), .. drawn.Rewards.Select(gift => Reward.Of(gift))];
        mail.EquipmentRewards.AddRange(drawn.Items);
    }

    /// <summary>A letter goes that holds nothing for him. Where each does, what was in the oldest lies in the next one of its kind.</summary>
    private static void MakeRoom(List<PlayerMail> mails)
    {
        if (mails.FindLast(mail => !mail.HasAttachment || mail.State == MailState.Claimed) is { } done)
        {
            mails.Remove(done);
            return;
        }
        var oldest = mails[^1];
        mails.Remove(oldest);
        var next = mails.FindLast(mail => mail.Subject == oldest.Subject) ?? mails[^1];
        next.EquipmentRewards.AddRange(oldest.EquipmentRewards);
        next.ResourcesRewards = Resource.Combine(next.ResourcesRewards.Concat(oldest.ResourcesRewards).Select(gift => gift.ConvertToResource()))
            .ConvertAll(gift => Reward.Of(gift));
    }

    private LogicCode Read(Request request) => Change(request, mail => !mail.HasAttachment, (_, mail) =>
    {
        if (mail.State == MailState.New) (mail.State, mail.ClaimOrReadTime) = (MailState.Read, Server.Now);
    });

    /// <summary>What is attached to a mail isn't lost with it.</summary>
    private LogicCode Delete(Request request) =>
        Change(request, mail => mail.State != MailState.New, (mailbox, mail) => mailbox.Remove(mail.Id));

    private static LogicCode Change(Request request, Predicate<PlayerMail> isRight, Action<PlayerMailbox, PlayerMail> change)
    {
        var mailbox = request.Account.Get<PlayerMailbox>();
        var mails = Find(request, isRight);
        foreach (var mail in mails) change(mailbox, mail);
        new MailIdsOutbound(mails.ConvertAll(mail => mail.Id)).Serialize(request.Answer);
        return mails.Count > 0 ? LogicCode.SUCCESS : LogicCode.INVALID_INPUT_DATA;
    }

    /// <summary>All of them or, without room for their equipment, none. A letter that brings nothing counts as read.</summary>
    private LogicCode Claim(Request request)
    {
        var mails = Find(request, mail => mail.State != mail.Done);
        var inventory = request.Account.Bag;
        var equipment = mails.SelectMany(mail => mail.EquipmentRewards).ToList();
        var refusal = mails.Count == 0 ? LogicCode.INVALID_INPUT_DATA
            : equipment.Count > inventory.Room(Server.Book) ? LogicCode.ITEM_FULL_SLOT
            : LogicCode.SUCCESS;
        if (refusal != LogicCode.SUCCESS)
        {
            request.Answer.PutJson(Array.Empty<PlayerEquipment>());
            new MailIdsOutbound([]).Serialize(request.Answer);
            return refusal;
        }
        foreach (var mail in mails) (mail.State, mail.ClaimOrReadTime) = (mail.Done, Server.Now);
        foreach (var piece in equipment) piece.UId = ++inventory.UniqueIdCurrent;
        Server.Treasury.Give(request.Account, new FullReward
        {
            Items = equipment, Rewards = [.. mails.SelectMany(mail => mail.ResourcesRewards).Select(gift => gift.ConvertToResource())],
        });
        request.Answer.PutJson(equipment);
        new MailIdsOutbound(mails.ConvertAll(mail => mail.Id)).Serialize(request.Answer);
        return LogicCode.SUCCESS;
    }

    private static List<PlayerMail> Find(Request request, Predicate<PlayerMail> isRight)
    {
        var ids = MailIdsOutbound.Read(request.Body);
        return [.. request.Account.Get<PlayerMailbox>().All.Where(mail => ids.Contains(mail.Id) && isRight(mail))];
    }
}
