namespace Eightfold;

/// <summary>Shows every icon of the kit with its name.</summary>
public sealed class IconSheet : SceneComponent
{
    private const string Prefix = "common/icon_";

    [FromTemplate] private Template Cell { get; set; } = null!;

    protected override void OnCreated()
    {
        foreach (var file in World.Assets.Files("art/common", ".svg"))
        {
            var name = file["art/".Length..^".svg".Length];
            if (!name.StartsWith(Prefix)) continue;
            var cell = Cell.Create(Transform);
            cell.GetInChildren<Image>()!.Sprite = World.Assets.Sprite(name);
            if (cell.GetInChildren<Text>() is { } label) label.Content = char.ToUpperInvariant(name[Prefix.Length]) + name[(Prefix.Length + 1)..];
        }
    }
}
