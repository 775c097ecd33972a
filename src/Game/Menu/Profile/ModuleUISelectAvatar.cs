/*
 * Lists the avatars that the account has and previews the one pressed. Both OnShow and a press on
 * a cell go through Choose, which keeps the id, preview, highlights and button in step. Nothing is
 * sent until Confirm, whose callback closes the popup.
 */
namespace Eightfold;

/// <summary>Popup for choosing the player's avatar.</summary>
public sealed class ModuleUISelectAvatar : AnimatedPanel
{
    private CellList<AvatarCell> _portraits = null!;
    private int _chosenAvatarId;

    [FromTemplate] private Image CurrentAvatar { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;
    [FromTemplate] private Button ConfirmButton { get; set; } = null!;
    [FromTemplate] private ScrollView View { get; set; } = null!;
    [FromTemplate] private Template AvatarTemplate { get; set; } = null!;

    private static int CurrentAvatarId => DataAccountPlayer.Account.Info.AvatarId;

    public void Confirm() => AccountDataHandler.SetAvatar(_chosenAvatarId, CloseThis);

    protected override void OnCreated() => _portraits = new CellList<AvatarCell>(AvatarTemplate, View.Content, cell => cell.Chosen = Choose);

    protected override void OnShow()
    {
        var (account, rules) = (DataAccountPlayer.Account, DataAccountPlayer.Rules);
        // The cells have to exist before Choose runs below, because it sets their highlights.
        _portraits.Show([.. ItemRecords.Of(ResourceType.Avatar)!.All.Where(avatarRecord => account.HasAvatar(avatarRecord.Id, rules))],
            (cell, avatarRecord) => cell.Load(avatarRecord.Id));
        Choose(CurrentAvatarId);
    }

    private void Choose(int avatarId)
    {
        _chosenAvatarId = avatarId;
        CurrentAvatar.Sprite = IconHelper.GetAvatar(avatarId);
        // Prefers the description and falls back to the name if the record has no description key.
        // An id without a record gives an empty text.
        Description.Content = ItemRecords.Find(ResourceType.Avatar, avatarId) is { } avatarRecord
            ? avatarRecord.DescriptionKey.Length > 0 ? avatarRecord.Description : avatarRecord.Name
            : "";
        foreach (var cell in _portraits.Cells) cell.ShowSelection(avatarId);
        ConfirmButton.Interactable = avatarId != CurrentAvatarId;
    }
}
