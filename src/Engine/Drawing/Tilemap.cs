using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Tile map that is described by letters. Its lower left corner is at the object's position:
/// <code>
/// #  ground      /  \  slopes of 45 degrees      =  one-way platform
/// .  nothing     (  )  gentle slopes, three cells each      ~  inside of a hole
/// </code>
/// The tile of a cell depends on its neighbours. A <see cref="TilemapCollider"/> on the same object gets the solid cells;
/// a one-way collider on a child gets the platforms.
/// </summary>
public sealed class Tilemap : Renderer
{
    private readonly List<(Sprite Sprite, Vector2 Position, int Layer, int Columns)> _drawnTiles = [];
    private TileGrid _grid = new("");
    private Dictionary<(int, int), Sprite> _sprites = [];

    public TileSet? Tiles { get; set => SetAndRebuild(ref field, value); }

    /// <summary>One line per row, top row first.</summary>
    public string Map { get; set => SetAndRebuild(ref field, value); } = "";

    /// <summary>In world units.</summary>
    public float CellSize { get; set => SetAndRebuild(ref field, value); } = 1.28f;

    public Color Color { get; set; } = Color.White;

    public int Width => _grid.Width;

    public int Height => _grid.Height;

    public override Area? Bounds => new Area(0, 0, Width * CellSize, Height * CellSize).Transformed(Transform.ToWorld2D);

    /// <summary>Cell at a point in world space. It may be empty or outside the map.</summary>
    public (int X, int Y) CellAt(Vector2 point)
    {
        Matrix3x2.Invert(Transform.ToWorld2D, out var toMap);
        var cell = Vector2.Transform(point, toMap) / CellSize;
        return ((int)MathF.Floor(cell.X), (int)MathF.Floor(cell.Y));
    }

    /// <summary>Centre of a cell in world space.</summary>
    public Vector2 CenterOf(int x, int y) => Vector2.Transform(new Vector2(x + 0.5f, y + 0.5f) * CellSize, Transform.ToWorld2D);

    /// <summary>Sprite in a cell; null for an empty one.</summary>
    public Sprite? SpriteAt(int x, int y) => _sprites.GetValueOrDefault((x, y));

    /// <summary>Transform from the space of a cell's sprite (world units around its pivot) to world space.</summary>
    public Matrix3x2 MatrixAt(int x, int y) => Matrix3x2.CreateTranslation(new Vector2(x, y) * CellSize) * Transform.ToWorld2D;

    protected internal override void OnCreated() => Build();

    protected internal override void Draw(Batch batch)
    {
        Matrix3x2.Invert(Transform.ToWorld2D, out var toMap);
        var visibleArea = batch.View.Transformed(toMap);
        var toWorld = Transform.ToWorld2D;
        var color = Batch.Pack(Color);
        // Tile sprites are made for cells of 1.28 world units.
        var scale = CellSize / 1.28f / SpriteRenderer.SpriteUnitsPerWorldUnit;
        foreach (var (sprite, position, _, columns) in _drawnTiles)
        {
            var area = new Area(position - sprite.Size * sprite.Pivot * scale, sprite.Size * scale * new Vector2(columns, 1));
            if (area.Overlaps(visibleArea)) SpriteShapes.DrawStretched(batch, sprite, toWorld, area, color);
        }
    }

    internal void UpdateCollider(TilemapCollider collider) => collider.SetCells(new Vector2(CellSize), _grid.SolidCells());

    private void SetAndRebuild<T>(ref T field, T value)
    {
        field = value;
        if (Stage >= ComponentStage.Created) Build();
    }

    private void Build()
    {
        _grid = new TileGrid(Map);
        _sprites = [];
        _drawnTiles.Clear();
        foreach (var tile in _grid.Tiles())
        {
            var sprite = Tiles?[tile.ImageName] ?? World.Assets.Atlas.PlaceholderSprite;
            _sprites[(tile.X, tile.Y)] = sprite;
            // The inside of a hole is translucent, so seams between tiles would be visible. One wide quad has none.
            if (tile.Layer == 0 && _drawnTiles.Count > 0 && _sprites.GetValueOrDefault((tile.X - 1, tile.Y)) == sprite)
                _drawnTiles[^1] = _drawnTiles[^1] with { Columns = _drawnTiles[^1].Columns + 1 };
            else
                _drawnTiles.Add((sprite, new Vector2(tile.X, tile.Y) * CellSize, tile.Layer, 1));
        }
        // Holes first, then the ground from top to bottom, then everything on it.
        _drawnTiles.Sort((a, b) => a.Layer != b.Layer ? a.Layer.CompareTo(b.Layer) : b.Position.Y.CompareTo(a.Position.Y));
        var colliders = new List<TilemapCollider>();
        Object.GetAllInChildren(colliders, includeInactive: true);
        foreach (var collider in colliders) UpdateCollider(collider);
    }
}
