namespace Eightfold;

/// <summary>Costume in the list of a hero's costumes.</summary>
public sealed class WardrobeCell : SceneComponent
{
    private int _costume;

    public Action<int>? Pressed { get; set; }

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private Image Frame { get; set; } = null!;
    [FromTemplate] private Image Picture { get; set; } = null!;
    [FromTemplate] private SceneObject Chosen { get; set; } = null!;
    [FromTemplate] private SceneObject Worn { get; set; } = null!;
    [FromTemplate] private SceneObject Lock { get; set; } = null!;

    public void Show(ItemRecord costume, bool isOwned, bool isWorn, bool isChosen)
    {
        _costume = costume.Id;
        Frame.Sprite = World.Assets.Sprite($"common/frame_{(int)costume.Rarity}");
        Picture.Sprite = IconHelper.GetSpriteResource(TypeResources.Costume, costume.Id);
        Picture.Color = isOwned ? Color.White : Color.White.Fade(0.6f);
        (Chosen.ActiveSelf, Worn.ActiveSelf, Lock.ActiveSelf) = (isChosen, isWorn, !isOwned);
    }

    protected override void OnCreated() => Button.Clicked.Add(_ => Pressed?.Invoke(_costume));
}
