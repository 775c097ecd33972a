/*
 * Lists either the general mails or the purchase receipts, depending on SystemTab, and shows the
 * selected one in MailPanel. Tab changes, row presses, finished mail requests and account reloads
 * all end in Refresh, which rebuilds the whole view from the mailbox. Requests go through
 * MailRequests, whose signals arrive after the mailbox has been updated. While the screen is
 * shown, a timer also asks for new mail data when the mailbox is outdated.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Mail screen: the player's mails or purchase receipts, and the selected one.</summary>
public sealed class ModuleUIMail : UnanimatedPanel
{
    private const float CheckIntervalSeconds = 2;

    private CellList<MailRow> _rows = null!;
    private PlayerMail? _selectedMail;

    [FromTemplate] private Toggle SystemTab { get; set; } = null!;
    [FromTemplate] private ScrollView View { get; set; } = null!;
    [FromTemplate] private Template RowTemplate { get; set; } = null!;
    [FromTemplate] private MailInfoPanel MailPanel { get; set; } = null!;

    /// <summary>Explains why the list is empty.</summary>
    [FromTemplate] private Text EmptyListText { get; set; } = null!;

    [FromTemplate] private Button ClaimAllButton { get; set; } = null!;
    [FromTemplate] private Button ClearAllButton { get; set; } = null!;

    /// <summary>
    /// Without a loaded mailbox, each access creates a new empty one, so the list is empty instead
    /// of failing. Changes made to such an instance would be lost.
    /// </summary>
    private static PlayerMailbox Mailbox => DataAccountPlayer.PlayerMailbox ?? new PlayerMailbox();

    /// <summary>
    /// Claims all new mails whose equipment fits into the bag, and shows a message if some don't fit. Mails without
    /// rewards become read.
    /// </summary>
    public void OnClaimAllAvailableGifts()
    {
        // Counted down locally, because the selected mails are claimed together in one request.
        // With 3 free slots and mails holding 2, 2 and 1 pieces, the first and third are claimed
        // and the second is skipped.
        var freeSlots = DataAccountPlayer.PlayerInventory!.FreeSlots(DataAccountPlayer.Rules);
        var (fittingMailIds, isIncomplete) = (new List<string>(), false);
        foreach (var mail in Mailbox.GeneralMails.Where(mail => mail.State == MailState.New))
        {
            if (mail.EquipmentRewards.Count > freeSlots)
            {
                isIncomplete = true;
                continue;
            }
            freeSlots -= mail.EquipmentRewards.Count;
            fittingMailIds.Add(mail.Id);
        }
        if (isIncomplete) PopupManager.Instance.ShowFullBag();
        if (fittingMailIds.Count > 0) MailRequests.Claim(fittingMailIds);
    }

    /// <summary>Deletes all mails that have been read or claimed, after a confirmation.</summary>
    public void DeleteAllFinishedMails() => PopupManager.Instance.OpenNotification("delete_all_mails".Localize(),
        () => MailRequests.Delete(Mailbox.GeneralMails.FindAll(mail => mail.State != MailState.New).ConvertAll(mail => mail.Id)), isYesNo: true);

    protected override void OnCreated()
    {
        _rows = new CellList<MailRow>(RowTemplate, View.Content, row => row.Pressed = SelectMail);
        SystemTab.Changed.Add(_ => SelectFirstMail());
        // After an action, the first mail of the list is the most important one left.
        SignalBase.Listen(this, SelectFirstMail, AccountSignals.MailRead, AccountSignals.MailDeleted, AccountSignals.MailClaimed);
    }

    protected override void OnShow()
    {
        // Returning to the screen keeps the tab and the selection; a fresh opening starts on the
        // general mails.
        if (!IsReturning) (SystemTab.On, _selectedMail) = (true, null);
        Refresh();
        // The pending check prevents a second request while account data is still on its way.
        Every(CheckIntervalSeconds, () =>
        {
            // An outdated mailbox means that a mail or a purchase receipt has arrived.
            if (Mailbox.IsOutdated && !NetworkController.Instance.Requests.IsPending(OpCode.PLAYER_GET_DATA))
                AccountDataHandler.RequestParts(PlayerDataType.MAIL);
        });
    }

    protected internal override void OnAccountReloaded() => Refresh();

    private void SelectMail(PlayerMail? mail)
    {
        _selectedMail = mail;
        Refresh();
    }

    private void SelectFirstMail()
    {
        View.ScrollTo(Vector2.Zero);
        SelectMail(null);
    }

    private void Refresh()
    {
        // Signals and account reloads can arrive while the screen is closed. OnShow refreshes when
        // it opens again.
        if (!IsOpened) return;
        // Sorts by the numeric order of the states, then puts mails with rewards first, then those
        // that expire soonest. Receipts keep the order of the mailbox.
        var mails = SystemTab.On
            ? [.. Mailbox.GeneralMails.OrderBy(mail => mail.State).ThenByDescending(mail => mail.HasAttachment).ThenBy(mail => mail.ExpireTime)]
            : Mailbox.PurchaseMails;
        // Matches by id, because a reload may have replaced the mail objects. If the selected mail
        // is gone or none was selected, the first one is taken; the result is null only for an
        // empty list. The comparison in the next line relies on the selection coming from this
        // same list.
        _selectedMail = mails.Find(mail => mail.Id == _selectedMail?.Id) ?? mails.FirstOrDefault();
        _rows.Show(mails, (row, mail) => row.Show(mail, isSelected: mail == _selectedMail, isDone: SystemTab.On && mail.State != MailState.New));
        (EmptyListText.Key, EmptyListText.Object.ActiveSelf) = (SystemTab.On ? "not_have_any_mail" : "mail_no_purchases", _selectedMail is null);
        MailPanel.Object.ActiveSelf = _selectedMail is not null;
        if (_selectedMail is not null) MailPanel.Show(_selectedMail, canAct: SystemTab.On);
        (ClaimAllButton.Object.ActiveSelf, ClearAllButton.Object.ActiveSelf) = (SystemTab.On, SystemTab.On);
        View.Rect.FillParent(20, SystemTab.On ? 112 : 20, 20, 96);
        // Mails without rewards don't enable the button by themselves, although a press also
        // includes them and makes them read.
        ClaimAllButton.Interactable = mails.Exists(mail => mail is { State: MailState.New, HasAttachment: true });
        ClearAllButton.Interactable = mails.Exists(mail => mail.State != MailState.New);
    }
}
