namespace Eightfold.Engine;

/// <summary>Tweens, pauses and calls one after another; more can be added while it runs, or after.</summary>
public sealed class Sequence : Tween
{
    private readonly List<Item> _items = [];
    private float _length;
    private float _time;

    internal Sequence(SceneObject owner) : base(owner) => Ease(Engine.Ease.Linear);

    private protected override float Length => _length;

    public Sequence Then(Tween tween) => Add(new Item(_length, tween.JoinSequence(), tween, null));

    public Sequence Then(Action call) => Add(new Item(_length, 0, null, call));

    public Sequence Pause(float seconds) => Add(new Item(_length, seconds, null, null));

    private protected override void Show(float share)
    {
        var time = Math.Clamp(share, 0, 1) * _length;
        if (time < _time) GoBack(time);
        else GoOn(time);
        _time = time;
    }

    private protected override void EndLoop(float share, bool startsOver)
    {
        Show(share);
        if (startsOver) StartOver();
    }

    private protected override void StartOver()
    {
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
        if (!IsPlaying) PlayForward();
        return this;
    }

    private void GoOn(float time)
    {
        for (var i = 0; i < _items.Count && _items[i].Start <= time + (float)Clock.Tolerance; i++)
        {
            var item = _items[i];
            if (item.IsDone) continue;
            var at = time - item.Start;
            item.IsDone = at >= item.Length - Clock.Tolerance;
            item.Call?.Invoke();
            item.Tween?.Follow(item.IsDone ? item.Length : at);
        }
    }

    private void GoBack(float time)
    {
        for (var i = _items.Count - 1; i >= 0; i--)
        {
            var item = _items[i];
            if (item.Start + item.Length <= time) continue;
            item.IsDone = false;
            item.Tween?.Follow(Math.Max(0, time - item.Start));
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
