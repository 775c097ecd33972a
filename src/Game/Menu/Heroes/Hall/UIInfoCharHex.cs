/*
 * Animates the corners of a radar chart towards the values of a hero. Both charts are given the
 * same array once, on creation; the tween in Init writes new values into that array and never
 * replaces it.
 */
namespace Eightfold;

/// <summary>Radar chart of a hero's strengths.</summary>
public sealed class UIInfoCharHex : SceneComponent
{
    private const float TransitionSeconds = 0.5f;
    private readonly float[] _shownValues = new float[6];
    private int _heroId = -1;

    [FromTemplate] private RadarChart Shape { get; set; } = null!;
    [FromTemplate] private RadarChart Edge { get; set; } = null!;

    /// <summary>Labels of the corners.</summary>
    [FromTemplate] private Text[] Names { get; set; } = [];

    public void Init(int heroId)
    {
        if (heroId == _heroId) return;
        _heroId = heroId;
        var values = DataStatusPlayer.Of(heroId).StatusPlayerList;
        for (var i = 0; i < Names.Length; i++) Names[i].Content = values[i].Name;
        (Shape.Color, Edge.Color) = (ColorMapAsset.Of(heroId).Fade(0.42f), ColorMapAsset.Of(heroId));
        // Starts from the values on screen, so a switch during a running animation continues
        // without a jump: from 20 to 60, progress 0.5 shows 40.
        var oldValues = _shownValues.ToArray();
        Object.KillTweens();
        Object.Count(0, 1, TransitionSeconds, progress =>
        {
            for (var i = 0; i < _shownValues.Length; i++) _shownValues[i] = float.Lerp(oldValues[i], values[i].AttributeValue, progress);
        });
    }

    protected override void OnCreated() => Shape.Radii = Edge.Radii = _shownValues;
}
