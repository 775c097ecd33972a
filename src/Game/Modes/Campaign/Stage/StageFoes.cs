using System.Numerics;

namespace Eightfold;

/// <summary>Preview of a stage's enemies in their relative sizes. A tooltip describes the enemy under the pointer.</summary>
public sealed class StageFoes : SceneComponent
{
    /// <summary>Pixels per world unit, for few and for many enemies.</summary>
    private const float Large = 122, Small = 98;

    /// <summary>Number of enemy types above which the small scale is used.</summary>
    private const int Few = 5;

    /// <summary>Maximum number of names in a row. With more enemies, only bosses are labelled, and the tooltip names the others.</summary>
    private const int MostNames = 7;

    /// <summary>Height of the upper row, for flying enemies, in pixels.</summary>
    private const float Height = 400;

    private CellList<StageFoe> _foes = null!;
    private StageFoe? _told;

    [FromTemplate] private Template Foe { get; set; } = null!;

    /// <summary>Parent of the enemies.</summary>
    [FromTemplate] private Transform Stand { get; set; } = null!;
    [FromTemplate] private UiTransform Tip { get; set; } = null!;
    [FromTemplate] private Text TipName { get; set; } = null!;

    /// <summary>Describes the enemy's attacks.</summary>
    [FromTemplate] private Text TipDoes { get; set; } = null!;

    /// <summary>Describes what helps against the enemy.</summary>
    [FromTemplate] private Text TipHelps { get; set; } = null!;

    public void Show(StageSpawn waves)
    {
        var kinds = Loaders.EnemyInfoConfig.Get()!;
        // Stronger enemies are placed further right, behind the others. Flying enemies have a row of their own, which
        // starts above the heads of the others.
        var crowds = waves.SpawnPoints.SelectMany(zone => zone.Waves).SelectMany(turn => turn)
            // Bosses aren't divided into normal and elite.
            .GroupBy(enemy => (Info: kinds.GetEnemyInfo(enemy.Id)!, IsElite: enemy.IsElite && !kinds.GetEnemyInfo(enemy.Id)!.IsBoss))
            .Select(crowd => new StageCrowd(crowd.Key.Info, crowd.Key.IsElite, crowd.Count()))
            .OrderBy(crowd => crowd.Info.Flies)
            .ThenByDescending(crowd => crowd.Info.IsBoss)
            .ThenByDescending(crowd => crowd.IsElite)
            .ThenBy(crowd => crowd.Count).ToList();
        var scale = crowds.Count > Few ? Small : Large;
        Span<int> rows = [crowds.Count(crowd => !crowd.Info.Flies), crowds.Count(crowd => crowd.Info.Flies)];
        Span<int> placed = [0, 0];
        for (var i = 0; i < crowds.Count; i++)
        {
            var row = crowds[i].Info.Flies ? 1 : 0;
            var width = Rect.Size.X / rows[row];
            var x = Rect.Size.X - width * (placed[row]++ + 0.5f);
            _foes.Show(i).Show(crowds[i], new Vector2(x, row * Height), Math.Min(width, 300), scale, isNamed: rows[row] <= MostNames || crowds[i].Info.IsBoss);
        }
        for (var i = crowds.Count; i < _foes.Cells.Count; i++) _foes.Cells[i].Object.ActiveSelf = false;
        Tell(null);
    }

    protected override void OnCreated() => _foes = new CellList<StageFoe>(Foe, Stand);

    protected override void OnEveryFrame()
    {
        StageFoe? pointedAt = null;
        foreach (var foe in _foes.Cells)
            if (foe.Object.ActiveSelf && foe.IsPointedAt)
                pointedAt = foe;
        if (pointedAt != _told) Tell(pointedAt);
    }

    private void Tell(StageFoe? foe)
    {
        _told = foe;
        Tip.Object.ActiveSelf = foe != null;
        if (foe == null) return;
        TipName.Key = foe.Crowd.Info.NameKey;
        TipDoes.Key = $"{foe.Crowd.Info.NameKey}_does";
        TipHelps.Key = $"{foe.Crowd.Info.NameKey}_helps";
        // Keeps the tooltip within the preview, so that neither the heroes nor the panel cover it.
        var (place, half) = (foe.Rect.AnchoredPosition, Tip.Size.X / 2);
        Tip.AnchoredPosition = new Vector2(Math.Clamp(place.X, half, Math.Max(half, Rect.Size.X - half)), place.Y + foe.Rect.Size.Y + 16);
    }
}
