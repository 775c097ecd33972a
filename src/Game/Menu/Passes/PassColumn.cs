using System.Numerics;

namespace Eightfold;

/// <summary>Column of the pass track, with one or more levels above each other.</summary>
public sealed class PassColumn : ListCell
{
    private readonly List<BattlePassRewardElement> _levels = [];

    /// <summary>Creates missing level cells, so that there are at least as many as requested. They share the height evenly.</summary>
    internal IReadOnlyList<BattlePassRewardElement> Fill(Template level, int count)
    {
        for (var i = _levels.Count; i < count; i++)
        {
            var made = level.Create(Transform).Get<BattlePassRewardElement>()!;
            (made.Rect.AnchorMin, made.Rect.AnchorMax) = (new Vector2(0, 1 - (i + 1f) / count), new Vector2(1, 1 - (float)i / count));
            made.Rect.SizeDelta = Vector2.Zero;
            _levels.Add(made);
        }
        return _levels;
    }

    internal void Unlock(float delay)
    {
        foreach (var level in _levels) level.Unlock(delay);
    }
}
