/*
 * Plays items along one timeline, each placed at the end of those before it. The base class turns
 * frame time into a fraction, Apply converts that to seconds, and AdvanceTo or RewindTo seeks the
 * items. A joined tween stops playing by itself and its length is fixed then, so set its delay and
 * loops before Then.
 */
namespace Eightfold.Engine;

/// <summary>Sequence of tweens, pauses and calls, which run one after another. More can be added at any time, even after the end.</summary>
public sealed class Sequence : Tween
{
    private readonly List<Item> _items = [];
    private float _length;
    private float _time;

    /// <summary>
    /// Another easing would distort the timing of the items, since Apply turns the fraction into
    /// seconds.
    /// </summary>
    internal Sequence(SceneObject owner) : base(owner) => Ease(Engine.Ease.Linear);

    private protected override float LoopDuration => _length;

    public Sequence Then(Tween tween) => Add(new Item(_length, tween.JoinSequence(), tween, null));

    public Sequence Then(Action call) => Add(new Item(_length, 0, null, call));

    public Sequence ThenWait(float seconds) => Add(new Item(_length, seconds, null, null));

    private protected override void Apply(float fraction)
    {
        var time = Math.Clamp(fraction, 0, 1) * _length;
        if (time < _time) RewindTo(time);
        else AdvanceTo(time);
        _time = time;
    }

    private protected override void OnLoopEnd(float fraction, bool startsOver)
    {
        // Finishes items that the last frame didn't reach, before they are reset.
        Apply(fraction);
        if (startsOver) ResetLoop();
    }

    private protected override void ResetLoop()
    {
        // Last to first, so that the earliest tween's start value wins where several change the
        // same property.
        for (var i = _items.Count - 1; i >= 0; i--)
        {
            _items[i].IsDone = false;
            _items[i].Tween?.Rewind();
        }
        _time = 0;
    }

    private Sequence Add(Item item)
    {
        _items.Add(item);
        _length = Math.Max(_length, item.Start + item.Length);
        // Resumes from the old end; items already done don't repeat.
        if (!IsPlaying) PlayForward();
        return this;
    }

    private void AdvanceTo(float time)
    {
        for (var i = 0; i < _items.Count && _items[i].Start <= time + (float)Clock.WaitTolerance; i++)
        {
            var item = _items[i];
            if (item.IsDone) continue;
            var elapsed = time - item.Start;
            // A call has length 0, so it's done once reached.
            item.IsDone = elapsed >= item.Length - Clock.WaitTolerance;
            item.Call?.Invoke();
            item.Tween?.SeekInSequence(item.IsDone ? item.Length : elapsed);
        }
    }

    private void RewindTo(float time)
    {
        for (var i = _items.Count - 1; i >= 0; i--)
        {
            var item = _items[i];
            // Later calls aren't invoked here, but can run again on the way forward.
            if (item.Start + item.Length <= time) continue;
            item.IsDone = false;
            item.Tween?.SeekInSequence(Math.Max(0, time - item.Start));
        }
    }

    private sealed class Item(float start, float length, Tween? tween, Action? call)
    {
        public readonly float Start = start;
        public readonly float Length = length;
        public readonly Tween? Tween = tween;
        public readonly Action? Call = call;
        public bool IsDone;
    }
}
