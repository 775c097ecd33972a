/*
 * Shows one costume and reports a press with the id stored by the latest Show, so a cell can be
 * filled again for another costume without adding a new click handler.
 */
namespace Eightfold;

/// <summary>Costume in the list of a hero's costumes.</summary>
public sealed class WardrobeCell : SceneComponent
{
    private int _costumeId;

    public Action<int>? Pressed { get; set; }

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private Image Frame { get; set; } = null!;
    [FromTemplate] private Image CostumeIcon { get; set; } = null!;
    [FromTemplate] private SceneObject SelectedHighlight { get; set; } = null!;
    [FromTemplate] private SceneObject WornMark { get; set; } = null!;
    [FromTemplate] private SceneObject Lock { get; set; } = null!;

    public void Show(ItemRecord costume, bool isOwned, bool isWorn, bool isSelected)
    {
        _costumeId = costume.Id;
        // The number of the rarity is part of the sprite name, so a rarity with value 3 needs
        // common/frame_3; renumbering the enum changes the frames.
        Frame.Sprite = World.Assets.Sprite($"common/frame_{(int)costume.Rarity}");
        CostumeIcon.Sprite = IconHelper.GetIcon(ResourceType.Costume, costume.Id);
        CostumeIcon.Color = isOwned ? Color.White : Color.White.Fade(0.6f);
        (SelectedHighlight.ActiveSelf, WornMark.ActiveSelf, Lock.ActiveSelf) = (isSelected, isWorn, !isOwned);
    }

    protected override void OnCreated() => Button.Clicked.Add(_ => Pressed?.Invoke(_costumeId));
}
