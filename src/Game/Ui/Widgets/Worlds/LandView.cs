using System.Numerics;

namespace Eightfold;

/// <summary>The world of a land behind a screen. Its layers go along when that is scrolled, the nearer the faster.</summary>
public sealed class LandView : SceneComponent
{
    /// <summary>Units of the screen for one of the world.</summary>
    private const float Scale = 100;

    private readonly List<ParallaxLayer> _found = [];
    private readonly List<(Transform Layer, Vector3 Home, float Nearness)> _layers = [];
    private (Color Color, Vector2 From) _lightBefore;
    private string _shown = "";
    private SceneObject? _world;

    /// <summary>How far the screen is scrolled.</summary>
    public float Scrolled
    {
        set
        {
            foreach (var (layer, home, nearness) in _layers) layer.LocalPosition = home with { X = home.X - value / Scale * nearness };
        }
    }

    /// <param name="world">One of those in the folder worlds.</param>
    public void Show(string world)
    {
        if (_shown == world) return;
        _shown = world;
        _world.OrNull()?.Destroy();
        _lightBefore = (World.Skeletons.Light, World.Skeletons.LightDirection);
        _world = World.Assets.Template($"worlds/{world}")!.Create(Transform);
        // On the screen there is no wind and no ground in front.
        foreach (var name in (string[])["sound", "front"]) _world.Child(name)!.ActiveSelf = false;
        _found.Clear();
        _layers.Clear();
        _world.GetAllInChildren(_found, includeInactive: true);
        foreach (var layer in _found)
        {
            layer.Enabled = false;
            _layers.Add((layer.Transform, layer.Transform.LocalPosition, 1 - layer.Distance.X));
        }
    }

    protected override void OnDeactivated()
    {
        if (_world != null) (World.Skeletons.Light, World.Skeletons.LightDirection) = _lightBefore;
    }
}
