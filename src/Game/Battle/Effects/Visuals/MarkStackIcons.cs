using System.Numerics;

namespace Eightfold;

/// <summary>
/// Row of icons that counts the marks on a unit. There is one icon for each mark that is needed. Icons of set marks are
/// opaque, and the row bursts when all are set. The icons depend on the hero who sets the marks, and on that hero's
/// costume.
/// </summary>
public sealed class MarkStackIcons : SceneComponent
{
    /// <summary>Minimum distance between the centres of two icons. Wide icons are further apart, so that they can be counted.</summary>
    private const float MinIconSpacing = 0.36f;

    /// <summary>Distance between the centres of two wide icons, as a factor of their width. Leaves room for the growth of the last icons.</summary>
    private const float RelativeIconSpacing = 1.3f;

    private const float BurstSeconds = 0.25f;

    /// <summary>Additional scale of the last icon compared with the first, and of a new icon when it appears.</summary>
    private const float LastIconGrowth = 0.5f, NewIconGrowth = 1.6f;

    /// <summary>Rate at which a new icon's additional scale decays, per second.</summary>
    private const float NewIconDecayRate = 11;

    private readonly List<SpriteRenderer> _icons = [];
    private Template _iconTemplate = null!;
    private string _burstEffect = "";
    private BaseCharacterController? _attacker;
    private int _markCount;
    private float _secondsSinceChange;

    /// <summary>Visual that is deactivated when the burst is over.</summary>
    private SceneObject? _burstingVisual;

    /// <param name="attacker">Unit that sets the marks.</param>
    public void Show(int markCount, int maxMarks, BaseCharacterController? attacker)
    {
        if (_icons.Count == 0 || _attacker != attacker) LoadIcons(attacker);
        (_burstingVisual, _markCount, _secondsSinceChange) = (null, markCount, 0);
        while (_icons.Count < maxMarks) _icons.Add(_iconTemplate.Create(Transform).Get<SpriteRenderer>()!);
        var spacing = Math.Max(MinIconSpacing, RelativeIconSpacing * (_icons[0].Size?.X ?? 0));
        for (var i = 0; i < _icons.Count; i++)
        {
            _icons[i].Object.ActiveSelf = i < maxMarks;
            _icons[i].Transform.LocalPosition = new Vector3((i - (maxMarks - 1) / 2f) * spacing, 0, 0);
            if (_attacker.OrNull() is { } hero) _icons[i].Color = hero.Color;
            _icons[i].Color = _icons[i].Color with { A = i < markCount ? 1 : 0.25f };
        }
        UpdateIconSizes();
    }

    /// <param name="radius">Radius within which the burst causes damage.</param>
    public void Burst(SceneObject visual, Vector2 position, float radius)
    {
        (_burstingVisual, _secondsSinceChange) = (visual, 0);
        BattleFx.Instance.Play(_burstEffect, position, color: _attacker.OrNull()?.Color).Transform.LocalScale *= radius;
    }

    protected override void OnEveryFrame()
    {
        _secondsSinceChange += World.Time.Delta;
        if (_burstingVisual == null) UpdateIconSizes();
        else if (_secondsSinceChange >= BurstSeconds)
        {
            _burstingVisual.ActiveSelf = false;
            _burstingVisual = null;
        }
        else
            foreach (var icon in _icons) icon.Color = icon.Color with { A = 1 - _secondsSinceChange / BurstSeconds };
    }

    /// <summary>Keeps the icons upright when the unit turns or tilts.</summary>
    protected override void OnLateFrame()
    {
        if (Transform.Rotation != Quaternion.Identity) Transform.Rotation = Quaternion.Identity;
    }

    private void UpdateIconSizes()
    {
        for (var i = 0; i < _icons.Count; i++)
            _icons[i].Transform.LocalScale =
                new Vector3(1 + (i < _markCount ? LastIconGrowth * i / _icons.Count : 0)
                    + (i == _markCount - 1 ? NewIconGrowth * MathF.Exp(-_secondsSinceChange * NewIconDecayRate) : 0));
    }

    private void LoadIcons(BaseCharacterController? attacker)
    {
        foreach (var icon in _icons) icon.Object.Destroy();
        _icons.Clear();
        (_attacker, _burstEffect) = (attacker, attacker.GetEffectPath("mark_burst"));
        _iconTemplate = World.Assets.Template(attacker.GetEffectPath("mark"))!;
    }
}
