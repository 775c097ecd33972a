using System.Numerics;

namespace Eightfold;

/// <summary>Finds random positions on the ground at which an enemy's skill can spawn something.</summary>
public sealed class RandomGroundPositions : SceneComponent
{
    private const float MaxGroundDistance = 100;

    private int _wallContactCount;

    public int PositionCount { get; set; } = 2;

    /// <summary>Left end of the range in which positions are chosen. The search for the ground starts at its height.</summary>
    public Transform RangeStart { get; set; } = null!;

    /// <summary>Right end of the range in which positions are chosen.</summary>
    public Transform RangeEnd { get; set; } = null!;

    public bool IsTouchingWall => _wallContactCount > 0;

    /// <summary>Returns random positions. Fewer than requested if there is no ground below some of them.</summary>
    public List<Vector2> ChoosePositions()
    {
        var found = new List<Vector2>();
        for (var i = 0; i < PositionCount; i++)
        {
            var origin = new Vector2(RandNumber.Random(RangeStart.Position.X, RangeEnd.Position.X), RangeStart.Position.Y);
            if (Terrain.FindGround(origin, out var ground, MaxGroundDistance, includePlatforms: false)) found.Add(ground.Point);
        }
        return found;
    }

    protected override void OnActivated() => _wallContactCount = 0;

    protected override void OnContactBegin(Collider other) => _wallContactCount += IsGround(other) ? 1 : 0;

    protected override void OnContactEnd(Collider other) => _wallContactCount -= IsGround(other) ? 1 : 0;

    private static bool IsGround(Collider other) => (1 << other.Object.Layer & GameManager.LayerGroundMask) != 0;
}
