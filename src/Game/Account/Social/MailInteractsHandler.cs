/*
 * Sends requests to read, delete or claim mails and handles the answers. Each answer goes through
 * three steps: on success the cached mailbox changes, then the stored callback runs, then a signal
 * is posted. The last two steps also follow a failure, so whoever receives the answer has to check
 * IsSuccess. A request stores its callback before it is sent, because the answer finds it only
 * through the field.
 */
namespace Eightfold;

/// <summary>Reads, claims and deletes mails. The mailbox has taken the answer over when the callback runs.</summary>
public sealed class MailInteractsHandler : AbstractHandler
{
    private Action<MailIdsInbound>? _read;
    private Action<MailIdsInbound>? _deleted;
    private Action<MailClaimInBound>? _claimed;

    public MailInteractsHandler(Connector connector) : base(connector)
    {
        RegisterReceiver(OpCode.MAIL_READ, new MailIdsInbound(), answer =>
        {
            // Without a loaded mailbox the change is skipped, but the callback and the signal
            // still follow.
            if (answer.IsSuccess) DataAccountPlayer.PlayerMailbox?.Read(answer.MailIds);
            _read?.Invoke(answer);
            AccountSignals.MailRead.Post(answer);
        });
        RegisterReceiver(OpCode.MAIL_DELETE, new MailIdsInbound(), answer =>
        {
            if (answer.IsSuccess) DataAccountPlayer.PlayerMailbox?.Remove(answer.MailIds);
            _deleted?.Invoke(answer);
            AccountSignals.MailDelete.Post(answer);
        });
        RegisterReceiver(OpCode.MAIL_REWARD_CLAIM, new MailClaimInBound(), answer =>
        {
            if (answer.IsSuccess) DataAccountPlayer.PlayerMailbox?.Claim(answer);
            _claimed?.Invoke(answer);
            AccountSignals.MailClaim.Post(answer);
        });
    }

    public void RefreshMail(Action<AbstractLogicCode> callback) =>
        NetworkController.PlayerDataHandler!.GetPlayerData(callback, PlayerDataType.MAIL);

    public void Read(List<string> mailIds, Action<MailIdsInbound>? callback = null)
    {
        _read = callback;
        TryResend(OpCode.MAIL_READ, new MailIdsOutbound(mailIds));
    }

    public void Delete(List<string> mailIds, Action<MailIdsInbound>? callback = null)
    {
        _deleted = callback;
        TryResend(OpCode.MAIL_DELETE, new MailIdsOutbound(mailIds));
    }

    /// <summary>Nothing is sent when there is no room for the equipment.</summary>
    public void Claim(List<string> mailIds, Action<MailClaimInBound>? callback = null)
    {
        var mails = DataAccountPlayer.PlayerMailbox!.PlayerMails.FindAll(mail => mailIds.Contains(mail.Id));
        // Mails with 2 and 1 pieces need room for 3. Ids that the cached mailbox doesn't have add
        // nothing.
        var pieces = mails.Sum(mail => mail.EquipmentRewards.Count);
        // Without equipment the inventory isn't asked, so resources can be claimed even when its
        // slots are full.
        if (pieces > 0 && !DataAccountPlayer.PlayerInventory!.IsEnoughCapacity(pieces))
        {
            PopupManager_uGUI.Instance.ShowLogicCode(LogicCode.ITEM_FULL_SLOT, isToast: true);
            // The new callback is neither stored nor called, so that of an earlier claim stays in
            // place.
            return;
        }
        _claimed = callback;
        TryResend(OpCode.MAIL_REWARD_CLAIM, new MailIdsOutbound(mailIds));
    }
}
