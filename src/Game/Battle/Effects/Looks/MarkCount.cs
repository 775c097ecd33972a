using System.Numerics;

namespace Eightfold;

/// <summary>
/// Counts the marks on a unit with a row of icons, one for each mark that is needed. Marks that are set light up, and
/// the last one makes the row burst. The icons depend on the hero who sets the marks, and on the costume.
/// </summary>
public sealed class MarkCount : SceneComponent
{
    private const float Gap = 0.36f;
    private const float BurstSeconds = 0.25f;

    /// <summary>Additional size of the last icon compared with the first, and of a new icon when it appears.</summary>
    private const float Growth = 0.5f, Pop = 1.6f;

    /// <summary>Decay rate of a new icon's additional size, per second.</summary>
    private const float Haste = 11;

    private readonly List<SpriteRenderer> _signs = [];
    private Template _sign = null!;
    private string _burst = "";
    private BaseCharacterController? _owner;
    private int _marks;
    private float _age;

    /// <summary>Visual that is deactivated when the burst is over.</summary>
    private SceneObject? _bursting;

    /// <param name="owner">Unit that sets the marks.</param>
    public void Show(int marks, int needed, BaseCharacterController? owner)
    {
        if (_signs.Count == 0 || _owner != owner) Dress(owner);
        (_bursting, _marks, _age) = (null, marks, 0);
        while (_signs.Count < needed) _signs.Add(_sign.Create(Transform).Get<SpriteRenderer>()!);
        for (var i = 0; i < _signs.Count; i++)
        {
            _signs[i].Object.ActiveSelf = i < needed;
            _signs[i].Transform.LocalPosition = new Vector3((i - (needed - 1) / 2f) * Gap, 0, 0);
            if (_owner.OrNull() is { } hero) _signs[i].Color = hero.Color;
            _signs[i].Color = _signs[i].Color with { A = i < marks ? 1 : 0.25f };
        }
        Grow();
    }

    /// <param name="reach">Radius within which the burst causes damage.</param>
    public void Burst(SceneObject look, Vector2 place, float reach)
    {
        (_bursting, _age) = (look, 0);
        BattleFx.Instance.Play(_burst, place, color: _owner.OrNull()?.Color).Transform.LocalScale *= reach;
    }

    protected override void OnEveryFrame()
    {
        _age += World.Time.Delta;
        if (_bursting == null) Grow();
        else if (_age >= BurstSeconds)
        {
            _bursting.ActiveSelf = false;
            _bursting = null;
        }
        else
            foreach (var sign in _signs) sign.Color = sign.Color with { A = 1 - _age / BurstSeconds };
    }

    /// <summary>Keeps the icons upright, however the unit turns and tilts.</summary>
    protected override void OnLateFrame()
    {
        if (Transform.Rotation != Quaternion.Identity) Transform.Rotation = Quaternion.Identity;
    }

    private void Grow()
    {
        for (var i = 0; i < _signs.Count; i++)
            _signs[i].Transform.LocalScale =
                new Vector3(1 + (i < _marks ? Growth * i / _signs.Count : 0) + (i == _marks - 1 ? Pop * MathF.Exp(-_age * Haste) : 0));
    }

    private void Dress(BaseCharacterController? owner)
    {
        foreach (var sign in _signs) sign.Object.Destroy();
        _signs.Clear();
        (_owner, _burst) = (owner, owner.PathOfEffect("mark_burst"));
        _sign = World.Assets.Template(owner.PathOfEffect("mark"))!;
    }
}
