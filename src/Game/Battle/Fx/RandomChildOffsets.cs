using System.Numerics;

namespace Eightfold;

/// <summary>Shifts its child objects horizontally, each by a random distance, whenever this object is activated.</summary>
public sealed class RandomChildOffsets : SceneComponent
{
    private Vector3[] _initialPositions = [];

    /// <summary>Maximum distance to either side.</summary>
    public float MaxOffsetX { get; set; }

    protected override void OnActivated()
    {
        if (_initialPositions.Length == 0) _initialPositions = [.. Enumerable.Range(0, Transform.ChildCount).Select(i => Transform.Child(i).LocalPosition)];
        for (var i = 0; i < _initialPositions.Length; i++)
            Transform.Child(i).LocalPosition = _initialPositions[i] + new Vector3(RandNumber.Random(-MaxOffsetX, MaxOffsetX), 0, 0);
    }
}
