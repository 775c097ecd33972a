using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Updates all active skeletons, and then all objects attached to their parts.</summary>
public sealed class SkeletonSystem
{
    private readonly UpdateList<Skeleton> _skeletons = new();
    private readonly UpdateList<PartFollower> _followers = new();

    /// <summary>Light colour of the scene, which gives dark figures their rim light.</summary>
    public Color LightColor { get; set; } = Color.White;

    /// <summary>Direction towards the light.</summary>
    public Vector2 LightDirection { get; set; } = Vector2.Normalize(new Vector2(0.6f, 0.8f));

    internal OffscreenTexture Offscreen { get; } = new();

    internal void Add(Skeleton skeleton) => _skeletons.Add(skeleton);

    internal void Remove(Skeleton skeleton) => _skeletons.Remove(skeleton);

    internal void Add(PartFollower follower) => _followers.Add(follower);

    internal void Remove(PartFollower follower) => _followers.Remove(follower);

    internal void Advance()
    {
        _skeletons.Run(static skeleton => skeleton.Advance());
        _followers.Run(static follower => follower.Follow());
    }

    /// <summary>
    /// Poses the skeletons that were activated after the update, so that their first frame doesn't show the setup pose.
    /// Their animations begin in the next frame.
    /// </summary>
    internal void PoseNew()
    {
        _skeletons.Run(static skeleton =>
        {
            if (skeleton.IsNew) skeleton.Body?.Advance(0);
        });
        _followers.Run(static follower =>
        {
            if (follower.Skeleton.OrNull() is { IsNew: true }) follower.Follow();
        });
    }

    /// <summary>A list that may change during an update: removed items are skipped, new ones wait for the next update.</summary>
    private sealed class UpdateList<T> where T : class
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
