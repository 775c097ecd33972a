/*
 * Fills the detail view of one mail and forwards presses of its two buttons. ModuleUIMail calls
 * Show with the selected mail, which is kept in _mail. The countdown and the button handlers read
 * that field later, so Show must have set it before either of them runs. While the panel is
 * active, the expiry text is renewed every second without a new call to Show.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Shows the text and rewards of a mail.</summary>
public sealed class MailInfoPanel : SceneComponent
{
    private const float MaxRewardScale = 0.78f;

    private const int MaxRewardRows = 4;

    private PlayerMail _mail = null!;

    [FromTemplate] private Text Sender { get; set; } = null!;
    [FromTemplate] private Text Date { get; set; } = null!;
    [FromTemplate] private Text Subject { get; set; } = null!;
    [FromTemplate] private Text Content { get; set; } = null!;
    [FromTemplate] private Text ExpiryText { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;
    [FromTemplate] private GridLayout RewardGrid { get; set; } = null!;

    /// <summary>Background of the rewards.</summary>
    [FromTemplate] private SceneObject RewardsBackground { get; set; } = null!;

    [FromTemplate] private Button ClaimButton { get; set; } = null!;

    /// <summary>Shown once the mail has been read or its rewards have been claimed.</summary>
    [FromTemplate] private Button DeleteButton { get; set; } = null!;

    [FromTemplate] private Text ClaimLabel { get; set; } = null!;

    /// <param name="canAct">False for purchase receipts, which can only be read.</param>
    public void Show(PlayerMail mail, bool canAct)
    {
        // Set before the call to ShowExpiry below, which reads the field and not the parameter.
        _mail = mail;
        (Sender.Content, Subject.Content, Content.Content) = (mail.SenderName, mail.SubjectKey.Localize(), mail.GetContentText());
        Date.Content = UtilityGame.ConvertTimeStampToShortDateString(mail.CreatedTime);
        ShowExpiry();
        var resources = mail.ResourceRewards.ConvertAll(gift => gift.ToResource());
        // Only a mail that can still be claimed gets duplicate costumes replaced. Receipts and
        // finished mails list the rewards as the mail holds them.
        if (canAct && mail.State == MailState.New) resources = DataAccountPlayer.Account.ReplaceDuplicateCostumes(resources);
        Rewards.ShowRewards([.. mail.EquipmentRewards.Select(piece => new Resource(ResourceType.Equipment, piece.Id, 1)), .. resources],
            isClaimed: canAct && mail.State == MailState.Claimed);
        Rewards.Gear = mail.EquipmentRewards;
        ArrangeRewards(mail.EquipmentRewards.Count + resources.Count);
        RewardsBackground.ActiveSelf = mail.HasAttachment;
        ClaimButton.Object.ActiveSelf = canAct && mail.State == MailState.New;
        DeleteButton.Object.ActiveSelf = canAct && mail.State != MailState.New;
        ClaimLabel.Key = mail.HasAttachment ? "claim" : "read";
    }

    protected override void OnCreated()
    {
        // The handler reads _mail when pressed, so one registration serves every mail shown later.
        // Both buttons can share it, because PerformAction picks claim, read or delete from the
        // mail's state.
        foreach (var button in (Button[])[ClaimButton, DeleteButton]) button.Clicked.Add(_ => _mail.PerformAction());
    }

    protected override void OnActivated() => Every(1, ShowExpiry);

    private void ShowExpiry() => ExpiryText.Content = _mail.ExpiryDays > 0
        ? $"{"expire_in".Localize()} {TimeHelper.FormatTime(Math.Max(0, _mail.ExpireTime - GameManager.GetCurrentTime()))}" : "";

    /// <summary>Arranges the rewards in the number of rows in which they are largest. A few are shown in one row at their normal size.</summary>
    private void ArrangeRewards(int count)
    {
        var (area, cell) = (RewardGrid.Rect.Size, RewardGrid.CellSize + RewardGrid.Spacing);
        // Tries one to four rows and keeps the largest scale. Five rewards with a pitch of 100 ×
        // 100 in an area of 400 × 200 give 0.8 in one row, 1 in two, 0.67 in three and 0.5 in
        // four. Two rows with three columns win, and the scale is then capped at 0.78.
        var best = Enumerable.Range(1, MaxRewardRows).Select(rows =>
        {
            // Rounds up, so that 5 rewards in 2 rows get 3 columns. The minimum of 1 prevents a
            // division by zero when there are no rewards.
            var columns = Math.Max(1, (count + rows - 1) / rows);
            return (Columns: columns, Scale: MathF.Min(area.X / (columns * cell.X), area.Y / (rows * cell.Y)));
        }).MaxBy(grid => grid.Scale);
        RewardGrid.Columns = best.Columns;
        RewardGrid.Rect.LocalScale = new Vector3(MathF.Min(MaxRewardScale, best.Scale));
    }
}
