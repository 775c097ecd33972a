namespace Eightfold.Engine;

/// <summary>Tiles for a <see cref="Tilemap"/>: all images in a folder below art, such as "tiles/forest".</summary>
public sealed class TileSet : IAsset<TileSet>
{
    private readonly Dictionary<string, Sprite> _tiles = [];
    private readonly string _name;

    private TileSet(string name) => _name = name;

    public bool IsReady => _tiles.Values.All(tile => tile.IsReady);

    /// <summary>Returns a tile by its file name. A missing one is logged and replaced by the placeholder.</summary>
    public Sprite this[string tile] => _tiles.GetValueOrDefault(tile) ?? World.Assets.Sprite($"{_name}/{tile}") ?? World.Assets.Atlas.PlaceholderSprite;

    static TileSet? IAsset<TileSet>.Load(AssetStore assets, string name)
    {
        var set = new TileSet(name);
        foreach (var file in assets.FindFiles($"art/{name}", ".svg"))
        {
            var tile = Path.GetFileNameWithoutExtension(file);
            if (assets.Sprite($"{name}/{tile}") is { } sprite) set._tiles[tile] = sprite;
        }
        return set._tiles.Count > 0 ? set : null;
    }
}
