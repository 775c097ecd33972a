namespace Eightfold.Engine;

/// <summary>Tiles for a <see cref="Tilemap"/>: all images in a folder below art, such as "tiles/forest".</summary>
public sealed class TileSet : IAsset<TileSet>
{
    private readonly Dictionary<string, Sprite> _pieces = [];
    private readonly string _name;

    private TileSet(string name) => _name = name;

    public bool IsReady => _pieces.Values.All(piece => piece.IsReady);

    /// <summary>Returns a tile by its file name. A missing one is logged and replaced by the placeholder.</summary>
    public Sprite this[string piece] => _pieces.GetValueOrDefault(piece) ?? World.Assets.Sprite($"{_name}/{piece}") ?? World.Assets.Atlas.Missing;

    static TileSet? IAsset<TileSet>.Load(AssetStore assets, string name)
    {
        var set = new TileSet(name);
        foreach (var file in assets.Files($"art/{name}", ".svg"))
        {
            var piece = Path.GetFileNameWithoutExtension(file);
            if (assets.Sprite($"{name}/{piece}") is { } sprite) set._pieces[piece] = sprite;
        }
        return set._pieces.Count > 0 ? set : null;
    }
}
