namespace Eightfold;

/// <summary>Shows all sprites with a given prefix. If the cell has a text, it shows the rest of the sprite's name.</summary>
public sealed class IconSheet : SceneComponent
{
    public string SpritePrefix { get; set; } = "common/icon_";

    [FromTemplate] private Template Cell { get; set; } = null!;

    protected override void OnCreated() => AddressableController.LoadFolder(SpritePrefix[..SpritePrefix.LastIndexOf('/')], sheet =>
    {
        foreach (var sprite in sheet.Where(sprite => sprite.Name.StartsWith(SpritePrefix)))
        {
            var cell = Cell.Create(Transform);
            cell.GetInChildren<Image>()!.Sprite = sprite;
            if (cell.GetInChildren<Text>() is { } label)
                label.Content = char.ToUpperInvariant(sprite.Name[SpritePrefix.Length]) + sprite.Name[(SpritePrefix.Length + 1)..];
        }
    });
}
