using System.Numerics;

namespace Eightfold;

/// <summary>Mail screen: the player's mails or purchase receipts, and the selected one.</summary>
public sealed class ModuleUIMail : ModuleNonAnimatorPanel
{
    private const float SecondsOfPatience = 2;

    private CellList<MailRow> _rows = null!;
    private PlayerMail? _picked;

    [FromTemplate] private Toggle System { get; set; } = null!;
    [FromTemplate] private ScrollView View { get; set; } = null!;
    [FromTemplate] private Template RowTemplate { get; set; } = null!;
    [FromTemplate] private MailInfoPanel Letter { get; set; } = null!;
    [FromTemplate] private Text Message { get; set; } = null!;
    [FromTemplate] private Button ClaimAllButton { get; set; } = null!;
    [FromTemplate] private Button ClearAllButton { get; set; } = null!;

    private static PlayerMailbox Mailbox => DataAccountPlayer.PlayerMailbox ?? new PlayerMailbox();

    /// <summary>Claims all mails whose equipment fits into the bag. Shows a message if some don't fit.</summary>
    public void OnClaimAllAvailableGifts()
    {
        var room = DataAccountPlayer.PlayerInventory!.FreeSlots(DataAccountPlayer.Rules);
        var (fitting, isCut) = (new List<string>(), false);
        foreach (var mail in Mailbox.PlayerMails.Where(mail => mail.State == MailState.New))
        {
            if (mail.EquipmentRewards.Count > room)
            {
                isCut = true;
                continue;
            }
            room -= mail.EquipmentRewards.Count;
            fitting.Add(mail.Id);
        }
        if (isCut) PopupManager_uGUI.Instance.ShowFullBag();
        if (fitting.Count > 0) MailInteractsHandler.Claim(fitting);
    }

    public void OnDeleteAllUnusedMails() => PopupManager_uGUI.Instance.OpenNotification("delete_all_mails".Localize(),
        () => MailInteractsHandler.Delete(Mailbox.PlayerMails.FindAll(mail => mail.State != MailState.New).ConvertAll(mail => mail.Id)), isYesNo: true);

    protected override void OnCreated()
    {
        _rows = new CellList<MailRow>(RowTemplate, View.Content, row => row.Picked = Pick);
        System.Changed.Add(_ =>
        {
            if (!IsOpened) return;
            _picked = null;
            View.ScrollTo(Vector2.Zero);
            Refresh();
        });
        // After an action, selects the first mail of the list, which is the most important one left.
        AnySignal.Listen(this, () => Pick(null), AccountSignals.MailRead, AccountSignals.MailDelete, AccountSignals.MailClaim);
    }

    protected override void OnShow()
    {
        if (!IsBack) (System.On, _picked) = (true, null);
        Refresh();
        Every(SecondsOfPatience, () =>
        {
            // A mail or a purchase receipt has arrived.
            if (Mailbox.IsOutdated && !NetworkController.Instance.Requests.IsAsking(OpCode.PLAYER_GET_DATA))
                AccountDataHandler.GetPlayerData(_ => Refresh(), PlayerDataType.MAIL);
        });
    }

    private void Pick(PlayerMail? mail)
    {
        _picked = mail;
        Refresh();
    }

    private void Refresh()
    {
        if (!IsOpened) return;
        var mails = System.On
            ? [.. Mailbox.PlayerMails.OrderBy(mail => mail.State).ThenByDescending(mail => mail.HasAttachment).ThenBy(mail => mail.ExpireTime)]
            : Mailbox.TransactionMails;
        _picked = mails.Find(mail => mail.Id == _picked?.Id) ?? mails.FirstOrDefault();
        _rows.Show(mails, (row, mail) => row.Show(mail, isPicked: mail == _picked, isDone: System.On && mail.State != MailState.New));
        (Message.Key, Message.Object.ActiveSelf) = (System.On ? "not_have_any_mail" : "mail_no_purchases", _picked is null);
        Letter.Object.ActiveSelf = _picked is not null;
        if (_picked is not null) Letter.Show(_picked, canAct: System.On);
        (ClaimAllButton.Object.ActiveSelf, ClearAllButton.Object.ActiveSelf) = (System.On, System.On);
        View.Rect.Fill(20, System.On ? 112 : 20, 20, 96);
        ClaimAllButton.Interactable = mails.Exists(mail => mail is { State: MailState.New, HasAttachment: true });
        ClearAllButton.Interactable = mails.Exists(mail => mail.State != MailState.New);
    }
}
