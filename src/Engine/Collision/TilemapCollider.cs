using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Collider for the ground of a tile map, merged so that nothing catches on the seams between cells. The lower left
/// corner of cell (0, 0) is at the object. The <see cref="Tilemap"/> on the same object or a parent provides the cells.
/// A one-way collider contains only the platforms, any other collider only the remaining cells.
/// </summary>
public sealed class TilemapCollider : Collider
{
    private List<Vector2[]> _parts = [];
    private List<Vector2[]> _outlines = [];

    public void SetCells(Vector2 cellSize, IEnumerable<TileCell> cells)
    {
        var ground = new TileGround(cells.Where(cell => cell.IsPlatform == IsOneWay));
        _parts = ground.ConvexParts().ConvertAll(ScaleToCells);
        _outlines = ground.Outlines().ConvertAll(ScaleToCells);
        InvalidateLocalShape();

        Vector2[] ScaleToCells(Vector2[] points) => Array.ConvertAll(points, point => point * cellSize);
    }

    internal override IReadOnlyList<Vector2[]> Outlines => _outlines;

    protected internal override void OnCreated()
    {
        if (_parts.Count == 0 && Object.GetInParents<Tilemap>() is { } map) map.UpdateCollider(this);
    }

    private protected override void BuildShape(ColliderShape shape, in Matrix3x2 transform)
    {
        foreach (var part in _parts) shape.Add(part, Offset, transform);
    }
}
