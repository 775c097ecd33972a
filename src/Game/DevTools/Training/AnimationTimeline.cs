using System.Numerics;

namespace Eightfold;

/// <summary>Timeline of an animation. Its events light up as they are reached.</summary>
public sealed class AnimationTimeline : SceneComponent
{
    /// <summary>Seconds until a reached event has faded.</summary>
    private const float Glow = 0.25f;

    /// <summary>Number of lines over which event names are distributed, so that they don't overlap.</summary>
    private const int Lines = 4;
    private const float LineHeight = 23;

    private static readonly Color Calm = new(0.66f, 0.69f, 0.76f), Bright = new(1, 0.82f, 0.42f);

    private readonly List<SceneObject> _marks = [];
    private (float Time, string Name)[] _events = [];
    private float _length;

    [FromTemplate] private Template Mark { get; set; } = null!;
    [FromTemplate] private UiTransform Way { get; set; } = null!;
    [FromTemplate] private UiTransform Head { get; set; } = null!;
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text Place { get; set; } = null!;

    /// <summary>Playback position in seconds.</summary>
    public float Time
    {
        set
        {
            PlaceAt(Head, value);
            Place.Write($"{value:0.00} of {_length:0.00} s   frame {value * 60:0}");
            for (var i = 0; i < _events.Length; i++)
            {
                var since = value - _events[i].Time;
                var color = Color.Lerp(Bright, Calm, since < 0 ? 1 : Math.Min(1, since / Glow));
                _marks[i].Child("label")!.Get<Text>()!.Color = color;
                _marks[i].Child("line")!.Get<Image>()!.Color = color.Fade(0.5f);
            }
        }
    }

    public void Show(SkeletonData unit, string animation)
    {
        Title.Content = animation;
        (_events, _length) = (unit.Events(animation), unit.Length(animation));
        while (_marks.Count < _events.Length) _marks.Add(Mark.Create(Way));
        for (var i = 0; i < _marks.Count; i++)
        {
            _marks[i].ActiveSelf = i < _events.Length;
            if (i < _events.Length) Write((UiTransform)_marks[i].Transform, i);
        }
    }

    private void Write(UiTransform mark, int index)
    {
        var (time, name) = _events[index];
        PlaceAt(mark, time);
        var label = mark.Object.Child("label")!;
        label.Get<Text>()!.Content = name;
        ((UiTransform)label.Transform).AnchoredPosition = new Vector2(6, -(index % Lines) * LineHeight);
    }

    private void PlaceAt(UiTransform what, float time)
    {
        var share = _length > 0 ? time / _length : 0;
        (what.AnchorMin, what.AnchorMax) = (new Vector2(share, 0), new Vector2(share, 1));
    }
}
