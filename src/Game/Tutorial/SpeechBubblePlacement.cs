using System.Numerics;

namespace Eightfold;

/// <summary>Finds a position for the speech bubble: near the highlighted element, but where it covers few controls and texts.</summary>
internal sealed class SpeechBubblePlacement
{
    /// <summary>Distance between the candidate positions.</summary>
    private const float CandidateSpacing = 60;

    /// <summary>Cost per unit of distance from the preferred position. Costs are measured in covered area.</summary>
    private const float DistanceCost = 30;

    /// <summary>Fixed cost of each control or text that is covered, even if only partly.</summary>
    private const float OverlapCost = 10000;

    /// <summary>Minimum improvement for which the bubble moves, as the player may be reading it.</summary>
    private const float MinImprovement = 6000;

    /// <summary>Frames until the next search, as the content of the screen may have changed.</summary>
    private const int SearchIntervalFrames = 20;

    private readonly List<Control> _controls = [];
    private readonly List<Text> _texts = [];
    private readonly List<Area> _occupiedAreas = [];
    private (Area HighlightedArea, Area AllowedArea) _lastRequest;
    private Vector2 _position;
    private long _nextSearchFrame;

    /// <param name="screen">The screen whose controls and texts should stay visible.</param>
    /// <param name="space">Element in whose coordinates all areas and positions are given.</param>
    /// <param name="highlightedArea">Area that must stay visible.</param>
    /// <param name="bubbleArea">Area of the speech bubble and its buttons, relative to its centre.</param>
    /// <param name="preferred">Preferred position.</param>
    /// <param name="allowedArea">Area in which the centre of the speech bubble may lie.</param>
    public Vector2 Find(SceneObject screen, UiTransform space, Area highlightedArea, Area bubbleArea, Vector2 preferred, Area allowedArea)
    {
        var hasMoved = _lastRequest != (highlightedArea, allowedArea);
        if (!hasMoved && World.Time.FrameNumber < _nextSearchFrame) return _position;
        (_lastRequest, _nextSearchFrame) = ((highlightedArea, allowedArea), World.Time.FrameNumber + SearchIntervalFrames);
        FindOccupiedAreas(screen, space);
        var (best, lowestCost) = (preferred, Cost(preferred));
        for (var x = allowedArea.Min.X + (preferred.X - allowedArea.Min.X) % CandidateSpacing; x <= allowedArea.Max.X; x += CandidateSpacing)
            for (var y = allowedArea.Min.Y + (preferred.Y - allowedArea.Min.Y) % CandidateSpacing; y <= allowedArea.Max.Y; y += CandidateSpacing)
                if (Cost(new Vector2(x, y)) is var cost && cost < lowestCost)
                    (best, lowestCost) = (new Vector2(x, y), cost);
        if (hasMoved || Cost(_position) > lowestCost + MinImprovement) _position = best;
        return _position;

        float Cost(Vector2 center)
        {
            var area = bubbleArea with { Min = bubbleArea.Min + center };
            if (area.Overlaps(highlightedArea)) return float.PositiveInfinity;
            var cost = Vector2.Distance(center, preferred) * DistanceCost;
            foreach (var occupied in _occupiedAreas)
                if (area.Overlaps(occupied))
                    cost += OverlapCost + area.Intersect(occupied).Width * area.Intersect(occupied).Height;
            return cost;
        }
    }

    private void FindOccupiedAreas(SceneObject screen, UiTransform space)
    {
        _controls.Clear();
        _texts.Clear();
        _occupiedAreas.Clear();
        screen.GetAllInChildren(_controls);
        screen.GetAllInChildren(_texts);
        foreach (var control in _controls)
            if (control.IsActive) AddArea(control.Rect, control.Rect.Area);
        foreach (var text in _texts)
            if (text.IsActive) AddArea(text.Rect, GetTextArea(text));

        void AddArea(UiTransform element, Area area)
        {
            if (element.Alpha > 0) _occupiedAreas.Add(Area.Between(element.ConvertTo(space, area.Min), element.ConvertTo(space, area.Max)));
        }
    }

    /// <summary>Returns the area that the letters cover, without the empty rest of the text's element.</summary>
    private static Area GetTextArea(Text text)
    {
        var area = text.Rect.Area;
        var size = Vector2.Min(area.Size, text.Layout.Size);
        var alignment = text.Align switch { TextAlign.Left => 0, TextAlign.Right => 1, _ => 0.5f };
        return new Area(area.Min + (area.Size - size) * new Vector2(alignment, 0.5f), size);
    }
}
