using System.Numerics;

namespace Eightfold;

/// <summary>World scenery behind a screen. Its layers scroll with the screen at different speeds (parallax).</summary>
public sealed class LandView : SceneComponent
{
    /// <summary>UI units per world unit.</summary>
    private const float Scale = 100;

    private readonly List<ParallaxLayer> _found = [];
    private readonly List<(Transform Layer, Vector3 Home, float Nearness)> _layers = [];
    private (Color Color, Vector2 From) _lightBefore;
    private string _shown = "";
    private SceneObject? _world;

    /// <summary>Scroll offset of the screen in UI units.</summary>
    public float Scrolled
    {
        set
        {
            foreach (var (layer, home, nearness) in _layers) layer.LocalPosition = home with { X = home.X - value / Scale * nearness };
        }
    }

    /// <param name="world">Name of a template in the folder "worlds".</param>
    public void Show(string world)
    {
        if (_shown == world) return;
        _shown = world;
        _world.OrNull()?.Destroy();
        _world = World.Assets.Template($"worlds/{world}")!.Create(Transform);
        // Screens use neither the ambient sound nor the foreground.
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

    // A world brings its own light, as soon as it is active.
    protected override void OnActivated() => _lightBefore = (World.Skeletons.Light, World.Skeletons.LightDirection);

    protected override void OnDeactivated()
    {
        if (_world != null) (World.Skeletons.Light, World.Skeletons.LightDirection) = _lightBefore;
    }
}
