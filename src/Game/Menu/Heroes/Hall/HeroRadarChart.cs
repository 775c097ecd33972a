/*
 * Draws six strengths as a filled shape with an outline and moves smoothly from one hero's values
 * to the next. Both charts receive the same array once, on creation, so the animation has to write
 * into _shownValues in place rather than replace it. Showing the current hero again does nothing.
 */
namespace Eightfold;

/// <summary>Radar chart of a hero's strengths.</summary>
public sealed class HeroRadarChart : SceneComponent
{
    private const float TransitionSeconds = 0.5f;
    private readonly float[] _shownValues = new float[6];
    private int _heroId = -1;

    [FromTemplate] private RadarChart Shape { get; set; } = null!;
    [FromTemplate] private RadarChart Outline { get; set; } = null!;

    /// <summary>Labels of the corners.</summary>
    [FromTemplate] private Text[] Names { get; set; } = [];

    public void Show(int heroId)
    {
        if (heroId == _heroId) return;
        _heroId = heroId;
        var values = HeroStrengths.Of(heroId).ChartAxes;
        for (var i = 0; i < Names.Length; i++) Names[i].Content = values[i].Name;
        (Shape.Color, Outline.Color) = (HeroColorTable.Of(heroId).Fade(0.42f), HeroColorTable.Of(heroId));
        // A copy, because the animation overwrites the array. If a transition is interrupted, the
        // next one starts from the values reached so far.
        var oldValues = _shownValues.ToArray();
        Object.KillTweens();
        Object.AnimateNumber(0, 1, TransitionSeconds, progress =>
        {
            for (var i = 0; i < _shownValues.Length; i++) _shownValues[i] = float.Lerp(oldValues[i], values[i].Value, progress);
        });
    }

    protected override void OnCreated() => Shape.Radii = Outline.Radii = _shownValues;
}
