using System.Numerics;

namespace Eightfold;

/// <summary>
/// Shows how many marks somebody has, and how many it takes: a row of signs that are lit one by one, each larger than the one
/// before, until the last one bursts. Their look is that of the hero who sets them, and of what he wears.
/// </summary>
public sealed class MarkCount : SceneComponent
{
    private const float Gap = 0.36f;
    private const float BurstSeconds = 0.25f;

    /// <summary>How much larger the last one is than the first, and each one when it comes.</summary>
    private const float Growth = 0.5f, Pop = 1.6f;

    /// <summary>How fast a new one shrinks to its size.</summary>
    private const float Haste = 11;

    private readonly List<SpriteRenderer> _signs = [];
    private Template _sign = null!;
    private string _burst = "";
    private BaseCharacterController? _owner;
    private int _marks;
    private float _age;

    /// <summary>What goes when the burst is over.</summary>
    private SceneObject? _bursting;

    /// <param name="owner">Who sets them.</param>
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

    /// <param name="reach">Of those who are hurt by it.</param>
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

    /// <summary>However its bearer turns and tilts, it is read from left to right.</summary>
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
