/*
 * Places a marker for each event of an animation along a track and moves a playhead over it. Show
 * must come first, because it sets the events and the length that positions are computed from.
 * After that, the owner sets Time as playback advances, which also recolors the markers.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Timeline of an animation. Its events light up as they are reached.</summary>
public sealed class AnimationTimeline : SceneComponent
{
    /// <summary>Seconds until a reached event has faded.</summary>
    private const float FadeSeconds = 0.25f;

    /// <summary>Number of lines over which event names are distributed, so that they don't overlap.</summary>
    private const int LabelLines = 4;
    private const float LineHeight = 23;

    private static readonly Color InactiveColor = new(0.66f, 0.69f, 0.76f), ActiveColor = new(1, 0.82f, 0.42f);

    /// <summary>
    /// Grows to the largest number of events shown so far and is reused. The marker at an index
    /// belongs to the event at the same index; surplus markers are hidden.
    /// </summary>
    private readonly List<SceneObject> _eventMarkers = [];
    private (float Time, string Name)[] _events = [];
    private float _lengthSeconds;

    [FromTemplate] private Template MarkerTemplate { get; set; } = null!;
    [FromTemplate] private UiTransform Track { get; set; } = null!;
    [FromTemplate] private UiTransform Playhead { get; set; } = null!;
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text TimeLabel { get; set; } = null!;

    /// <summary>Playback position in seconds.</summary>
    public float Time
    {
        set
        {
            MoveTo(Playhead, value);
            // The frame number assumes 60 frames per second, so 0.5 s is frame 30.
            TimeLabel.Write($"{value:0.00} of {_lengthSeconds:0.00} s   frame {value * 60:0}");
            for (var i = 0; i < _events.Length; i++)
            {
                var secondsSinceEvent = value - _events[i].Time;
                // A factor of 1 means inactive, which covers events still ahead. With a fade of
                // 0.25 s, an event is fully lit when reached and half faded after 0.125 s. When a
                // loop starts over, later events become inactive again.
                var color = Color.Lerp(ActiveColor, InactiveColor, secondsSinceEvent < 0 ? 1 : Math.Min(1, secondsSinceEvent / FadeSeconds));
                _eventMarkers[i].Child("label")!.Get<Text>()!.Color = color;
                _eventMarkers[i].Child("line")!.Get<Image>()!.Color = color.Fade(0.5f);
            }
        }
    }

    public void Show(SkeletonData unit, string animation)
    {
        Title.Content = animation;
        (_events, _lengthSeconds) = (unit.Events(animation), unit.GetLengthSeconds(animation));
        while (_eventMarkers.Count < _events.Length) _eventMarkers.Add(MarkerTemplate.Create(Track));
        for (var i = 0; i < _eventMarkers.Count; i++)
        {
            _eventMarkers[i].ActiveSelf = i < _events.Length;
            if (i < _events.Length) ShowEvent((UiTransform)_eventMarkers[i].Transform, i);
        }
    }

    private void ShowEvent(UiTransform marker, int index)
    {
        var (time, name) = _events[index];
        MoveTo(marker, time);
        var label = marker.Object.Child("label")!;
        label.Get<Text>()!.Content = name;
        ((UiTransform)label.Transform).AnchoredPosition = new Vector2(6, -(index % LabelLines) * LineHeight);
    }

    private void MoveTo(UiTransform element, float time)
    {
        // Both anchors get the same X, so the element follows the track's width and spans its
        // height: 1.5 s of 2 s gives 0.75. An animation without length puts everything at the
        // start.
        var fraction = _lengthSeconds > 0 ? time / _lengthSeconds : 0;
        (element.AnchorMin, element.AnchorMax) = (new Vector2(fraction, 0), new Vector2(fraction, 1));
    }
}
