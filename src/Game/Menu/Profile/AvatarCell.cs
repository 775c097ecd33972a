/*
 * Shows one avatar and reports a press through Chosen. Load has to come before ShowSelection,
 * which compares the chosen id with the loaded one.
 */
namespace Eightfold;

/// <summary>Avatar in a list to choose from.</summary>
public sealed class AvatarCell : SceneComponent
{
    private int _avatarId;

    public Action<int>? Chosen { get; set; }

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private Image Portrait { get; set; } = null!;
    [FromTemplate] private SceneObject SelectedHighlight { get; set; } = null!;

    public void Load(int avatarId)
    {
        _avatarId = avatarId;
        Portrait.Sprite = IconHelper.GetAvatar(avatarId);
    }

    public void ShowSelection(int chosenAvatarId) => SelectedHighlight.ActiveSelf = chosenAvatarId == _avatarId;

    /// <summary>
    /// Reads the id at the press, so a reloaded cell reports its new avatar.
    /// </summary>
    protected override void OnCreated() => Button.Clicked.Add(_ => Chosen?.Invoke(_avatarId));
}
