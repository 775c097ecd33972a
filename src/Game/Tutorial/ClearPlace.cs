using System.Numerics;

namespace Eightfold;

/// <summary>Finds a position for the speech bubble: near the highlighted element, but where it covers few controls and texts.</summary>
internal sealed class ClearPlace
{
    /// <summary>Distance between the candidate positions.</summary>
    private const float Stride = 60;

    /// <summary>Cost per unit of distance from the preferred position. Costs are measured in covered area.</summary>
    private const float Nearness = 30;

    /// <summary>Fixed cost of each control or text that is covered, even if only partly.</summary>
    private const float Touched = 10000;

    /// <summary>Minimum improvement for which the bubble moves, as the player may be reading it.</summary>
    private const float Gain = 6000;

    /// <summary>Frames until the next search, as the content of the screen may have changed.</summary>
    private const int Rest = 20;

    private readonly List<Control> _controls = [];
    private readonly List<Text> _texts = [];
    private readonly List<Area> _taken = [];
    private (Area About, Area Room) _asked;
    private Vector2 _place;
    private long _looksAgain;

    /// <param name="screen">The screen whose controls and texts should stay visible.</param>
    /// <param name="about">Area that must stay visible.</param>
    /// <param name="words">Area of the speech bubble and its buttons, relative to its centre.</param>
    /// <param name="wished">Preferred position.</param>
    /// <param name="room">Area in which the centre of the speech bubble may lie.</param>
    public Vector2 Find(SceneObject screen, UiTransform space, Area about, Area words, Vector2 wished, Area room)
    {
        var hasMoved = _asked != (about, room);
        if (!hasMoved && World.Time.FrameNumber < _looksAgain) return _place;
        (_asked, _looksAgain) = ((about, room), World.Time.FrameNumber + Rest);
        Look(screen, space);
        var (best, least) = (wished, Cost(wished));
        for (var x = room.Min.X + (wished.X - room.Min.X) % Stride; x <= room.Max.X; x += Stride)
            for (var y = room.Min.Y + (wished.Y - room.Min.Y) % Stride; y <= room.Max.Y; y += Stride)
                if (Cost(new Vector2(x, y)) is var cost && cost < least)
                    (best, least) = (new Vector2(x, y), cost);
        if (hasMoved || Cost(_place) > least + Gain) _place = best;
        return _place;

        float Cost(Vector2 middle)
        {
            var there = words with { Min = words.Min + middle };
            if (there.Overlaps(about)) return float.PositiveInfinity;
            var cost = Vector2.Distance(middle, wished) * Nearness;
            foreach (var taken in _taken)
                if (there.Overlaps(taken))
                    cost += Touched + there.Intersect(taken).Width * there.Intersect(taken).Height;
            return cost;
        }
    }

    private void Look(SceneObject screen, UiTransform space)
    {
        _controls.Clear();
        _texts.Clear();
        _taken.Clear();
        screen.GetAllInChildren(_controls);
        screen.GetAllInChildren(_texts);
        foreach (var control in _controls)
            if (control.IsActive) Take(control.Rect, control.Rect.Area);
        foreach (var text in _texts)
            if (text.IsActive) Take(text.Rect, Written(text));

        void Take(UiTransform element, Area area)
        {
            if (element.Alpha > 0) _taken.Add(Area.Between(element.To(space, area.Min), element.To(space, area.Max)));
        }
    }

    /// <summary>Returns the area that the letters cover, without the empty rest of the text's element.</summary>
    private static Area Written(Text text)
    {
        var area = text.Rect.Area;
        var size = Vector2.Min(area.Size, text.Layout.Size);
        var side = text.Align switch { TextAlign.Left => 0, TextAlign.Right => 1, _ => 0.5f };
        return new Area(area.Min + (area.Size - size) * new Vector2(side, 0.5f), size);
    }
}
