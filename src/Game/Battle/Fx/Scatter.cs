using System.Numerics;

namespace Eightfold;

/// <summary>Shifts each child object horizontally by a random distance whenever it is activated.</summary>
public sealed class Scatter : SceneComponent
{
    private Vector3[] _places = [];

    /// <summary>Maximum distance to either side.</summary>
    public float Aside { get; set; }

    protected override void OnActivated()
    {
        if (_places.Length == 0) _places = [.. Enumerable.Range(0, Transform.ChildCount).Select(i => Transform.Child(i).LocalPosition)];
        for (var i = 0; i < _places.Length; i++)
            Transform.Child(i).LocalPosition = _places[i] + new Vector3(RandNumber.Random(-Aside, Aside), 0, 0);
    }
}
