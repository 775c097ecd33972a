namespace Eightfold;

/// <summary>A letter, unfolded.</summary>
public sealed class MailInfoPanel : SceneComponent
{
    private PlayerMail _mail = null!;

    [FromTemplate] private Text Sender { get; set; } = null!;
    [FromTemplate] private Text Date { get; set; } = null!;
    [FromTemplate] private Text Subject { get; set; } = null!;
    [FromTemplate] private Text Content { get; set; } = null!;
    [FromTemplate] private Text Expires { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Gifts { get; set; } = null!;

    /// <summary>Below the gifts.</summary>
    [FromTemplate] private SceneObject Tray { get; set; } = null!;

    [FromTemplate] private Button Claim { get; set; } = null!;

    /// <summary>For a letter with which nothing else is left to do.</summary>
    [FromTemplate] private Button Delete { get; set; } = null!;

    [FromTemplate] private Text Action { get; set; } = null!;

    /// <param name="canAct">What was bought is only to be read.</param>
    public void Show(PlayerMail mail, bool canAct)
    {
        _mail = mail;
        (Sender.Content, Subject.Content, Content.Content) = (mail.SenderName, mail.Subject.Localize(), mail.GetContentString());
        Date.Content = UtilityGame.ConvertTimeStampToShortDateString(mail.CreatedTime);
        Expires.Content = mail.DayExpire > 0
            ? $"{"expire_in".Localize()} {TimeHelper.ToTimeSpanString(Math.Max(0, mail.ExpireTime - GameManager.GetCurrentTime()))}"
            : "";
        Gifts.GenerateRewards([.. mail.EquipmentRewards.Select(piece => new Resource(TypeResources.Equipment, piece.Id, 1)),
            .. mail.ResourcesRewards.Select(gift => gift.ConvertToResource())], isClaimed: canAct && mail.State == MailState.Claimed);
        Gifts.Pieces = mail.EquipmentRewards;
        Tray.ActiveSelf = mail.HasAttachment;
        Claim.Object.ActiveSelf = canAct && mail.State == MailState.New;
        Delete.Object.ActiveSelf = canAct && mail.State != MailState.New;
        Action.Key = mail.HasAttachment ? "claim" : "read";
    }

    protected override void OnCreated()
    {
        foreach (var button in (Button[])[Claim, Delete]) button.Clicked.Add(_ => _mail.OnClaimGift());
    }
}
