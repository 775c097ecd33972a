using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Advances every skeleton that is shown, and what hangs on them.</summary>
public sealed class SkeletonPlayer
{
    private readonly ActiveList<Skeleton> _skeletons = new();
    private readonly ActiveList<PartFollower> _followers = new();

    /// <summary>The light of the scene, which gives dark figures their rim.</summary>
    public Color Light { get; set; } = Color.White;

    /// <summary>The direction it comes from.</summary>
    public Vector2 LightFrom { get; set; } = Vector2.Normalize(new Vector2(0.6f, 0.8f));

    /// <summary>For figures that fade.</summary>
    internal Aside Aside { get; } = new();

    internal void Add(Skeleton skeleton) => _skeletons.Add(skeleton);

    internal void Remove(Skeleton skeleton) => _skeletons.Remove(skeleton);

    internal void Add(PartFollower follower) => _followers.Add(follower);

    internal void Remove(PartFollower follower) => _followers.Remove(follower);

    internal void Advance()
    {
        _skeletons.Run(static skeleton => skeleton.Advance());
        _followers.Run(static follower => follower.Follow());
    }

    /// <summary>Things may come and go while it runs: who left is skipped, who comes waits for the next run.</summary>
    private sealed class ActiveList<T> where T : class
    {
        private readonly List<T?> _items = [];

        public void Add(T item) => _items.Add(item);

        public void Remove(T item) => _items[_items.IndexOf(item)] = null;

        public void Run(Action<T> action)
        {
            var end = _items.Count;
            for (var i = 0; i < end; i++)
                if (_items[i] is { } item)
                    action(item);
            _items.RemoveAll(static item => item is null);
        }
    }
}
