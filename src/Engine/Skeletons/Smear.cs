using System.Numerics;

namespace Eightfold.Engine;

/// <summary>What a blade crossed in the last frames, widest at the blade: so a blow is seen that is too fast to see.</summary>
internal sealed class Smear
{
    /// <summary>Frames until a place is left behind.</summary>
    private const float Life = 3.5f;

    private readonly Place[] _places = new Place[64];
    private int _count;
    private bool _isLifted = true;

    /// <summary>Where the blade is now; a few of these a frame draw its curve.</summary>
    public void Add(Vector2 outer, Vector2 inner, float age)
    {
        if (_count == _places.Length) _places.AsSpan(1, --_count).CopyTo(_places);
        _places[_count++] = new Place(outer, inner, age, _isLifted);
        _isLifted = false;
    }

    /// <summary>The blow is over: the next one begins a track of its own.</summary>
    public void Lift() => _isLifted = true;

    public void Age(float frames)
    {
        var gone = 0;
        for (var i = 0; i < _count; i++)
            if ((_places[i].Age += frames) > Life)
                gone = i + 1;
        if (gone == 0) return;
        _count -= gone;
        _places.AsSpan(gone, _count).CopyTo(_places);
    }

    public void Forget() => _count = 0;

    public void Draw(Batch batch, Texture texture, Area part, uint color, uint dark)
    {
        if (_count < 2) return;
        var corners = batch.Quads(texture, _count - 1);
        for (var i = 0; i < _count - 1; i++)
        {
            var newer = _places[i + 1];
            // Nothing lies between two tracks.
            var older = newer.Begins ? newer : _places[i];
            corners[i * 4] = Corner(older, older.Inner, 1);
            corners[i * 4 + 1] = Corner(newer, newer.Inner, 1);
            corners[i * 4 + 2] = Corner(newer, newer.Outer, 0);
            corners[i * 4 + 3] = Corner(older, older.Outer, 0);
        }

        Vertex Corner(Place place, Vector2 to, float inwards)
        {
            var age = place.Age / Life;
            return new Vertex(
                Vector2.Lerp(to, place.Outer, age),
                part.Min + part.Size * new Vector2(age, inwards), color, dark);
        }
    }

    private struct Place(Vector2 outer, Vector2 inner, float age, bool begins)
    {
        public readonly bool Begins = begins;
        public readonly Vector2 Outer = outer;
        public readonly Vector2 Inner = inner;
        public float Age = age;
    }
}
