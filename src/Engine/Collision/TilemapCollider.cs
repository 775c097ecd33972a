using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// The ground that the cells of a map make together: nothing catches on the seams between them. The lower left
/// corner of cell 0, 0 lies at the object. A <see cref="Tilemap"/> on the same object or above fills it. Platforms lie
/// on a layer of their own: a one-way collider takes them, any other takes the rest.
/// </summary>
public sealed class TilemapCollider : Collider
{
    private List<Vector2[]> _parts = [];
    private List<Vector2[]> _outlines = [];

    public void SetCells(Vector2 cellSize, IEnumerable<TileCell> cells)
    {
        var ground = new TileGround(cells.Where(cell => cell.IsPlatform == IsOneWay));
        _parts = ground.Parts().ConvertAll(Stretch);
        _outlines = ground.Outlines().ConvertAll(Stretch);
        Reform();

        Vector2[] Stretch(Vector2[] points) => Array.ConvertAll(points, point => point * cellSize);
    }

    internal override IReadOnlyList<Vector2[]> Lines => _outlines;

    protected internal override void OnCreated()
    {
        if (_parts.Count == 0 && Object.GetInParents<Tilemap>() is { } map) map.Fill(this);
    }

    private protected override void Form(ColliderShape shape, in Matrix3x2 turn)
    {
        foreach (var part in _parts) shape.Add(part, Offset, turn);
    }
}
