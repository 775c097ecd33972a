using System.Numerics;

namespace Eightfold;

/// <summary>World scenery behind a screen. Its layers scroll with the screen at different speeds (parallax).</summary>
public sealed class ParallaxBackground : SceneComponent
{
    /// <summary>UI units per world unit.</summary>
    private const float UnitsPerWorldUnit = 100;

    private readonly List<ParallaxLayer> _layerBuffer = [];
    private readonly List<(Transform Layer, Vector3 InitialPosition, float ScrollFactor)> _layers = [];
    private (Color Color, Vector2 Direction) _previousLight;
    private string _worldName = "";
    private SceneObject? _world;

    /// <summary>Scroll offset of the screen in UI units.</summary>
    public float ScrollOffset
    {
        set
        {
            foreach (var (layer, initialPosition, scrollFactor) in _layers)
                layer.LocalPosition = initialPosition with { X = initialPosition.X - value / UnitsPerWorldUnit * scrollFactor };
        }
    }

    /// <param name="worldName">Name of a template in the folder "worlds".</param>
    public void Show(string worldName)
    {
        if (_worldName == worldName) return;
        _worldName = worldName;
        _world.OrNull()?.Destroy();
        _world = World.Assets.Template($"worlds/{worldName}")!.Create(Transform);
        // Screens use neither the ambient sound nor the foreground.
        foreach (var name in (string[])["sound", "front"]) _world.Child(name)!.ActiveSelf = false;
        _layerBuffer.Clear();
        _layers.Clear();
        _world.GetAllInChildren(_layerBuffer, includeInactive: true);
        foreach (var layer in _layerBuffer)
        {
            layer.Enabled = false;
            _layers.Add((layer.Transform, layer.Transform.LocalPosition, 1 - layer.ParallaxFactor.X));
        }
    }

    // A world template replaces the colour and direction of the scene's light when it is activated, so the previous ones are stored here.
    protected override void OnActivated() => _previousLight = (World.Skeletons.LightColor, World.Skeletons.LightDirection);

    protected override void OnDeactivated()
    {
        if (_world != null) (World.Skeletons.LightColor, World.Skeletons.LightDirection) = _previousLight;
    }
}
