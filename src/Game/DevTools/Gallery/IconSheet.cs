namespace Eightfold;

/// <summary>Shows every sprite whose name begins in a certain way, with the rest of its name where the cell has a text.</summary>
public sealed class IconSheet : SceneComponent
{
    public string Sprites { get; set; } = "common/icon_";

    [FromTemplate] private Template Cell { get; set; } = null!;

    protected override void OnCreated()
    {
        foreach (var file in World.Assets.Files("art/" + Sprites[..Sprites.LastIndexOf('/')], ".svg"))
        {
            var name = file["art/".Length..^".svg".Length];
            if (!name.StartsWith(Sprites)) continue;
            var cell = Cell.Create(Transform);
            cell.GetInChildren<Image>()!.Sprite = World.Assets.Sprite(name);
            if (cell.GetInChildren<Text>() is { } label) label.Content = char.ToUpperInvariant(name[Sprites.Length]) + name[(Sprites.Length + 1)..];
        }
    }
}
