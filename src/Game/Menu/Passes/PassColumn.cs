using System.Numerics;

namespace Eightfold;

/// <summary>Column of the pass track, with one or more levels above each other.</summary>
public sealed class PassColumn : ListCell
{
    private readonly List<PassLevelCell> _levels = [];

    /// <summary>Creates missing level cells, so that there are at least as many as requested. They share the height evenly.</summary>
    internal IReadOnlyList<PassLevelCell> GetCells(Template level, int count)
    {
        for (var i = _levels.Count; i < count; i++)
        {
            var cell = level.Create(Transform).Get<PassLevelCell>()!;
            (cell.Rect.AnchorMin, cell.Rect.AnchorMax) = (new Vector2(0, 1 - (i + 1f) / count), new Vector2(1, 1 - (float)i / count));
            cell.Rect.SizeDelta = Vector2.Zero;
            _levels.Add(cell);
        }
        return _levels;
    }

    internal void PlayUnlockAnimation(float delay)
    {
        foreach (var level in _levels) level.PlayUnlockAnimation(delay);
    }
}
