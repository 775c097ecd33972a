using System.Numerics;

namespace Eightfold;

/// <summary>
/// Shield around the boss Murrain, fed by lightning from her minions, the wickers. It absorbs most of the damage, and
/// gets weaker with each wicker that dies.
/// </summary>
public sealed class MurrainShield : SceneComponent
{
    /// <summary>Health of a wicker, as a fraction of Murrain's.</summary>
    private const float WickerHealthFraction = 0.06f;

    /// <summary>Seconds from the summoning until the shield is up.</summary>
    private const float ShieldDelaySeconds = 1;

    /// <summary>The wickers appear at the inner borders between this number of equal sections of the arena.</summary>
    private const int ArenaSectionCount = 4;

    /// <summary>Maximum random offset of a lightning bolt's points, in world units.</summary>
    private const float BoltJitter = 0.35f;

    /// <summary>Number of frames for which a lightning bolt keeps its shape.</summary>
    private const int FramesPerBolt = 3;

    /// <summary>Offset of the shield's centre from Murrain's hips, in her facing direction. The shield follows her leaps.</summary>
    private static readonly Vector2 ShieldOffset = new(1.05f, 1.05f);

    private readonly List<EnemyController> _wickers = [];
    private readonly List<int> _freeBorders = [];
    private readonly EffectData _shieldEffect = new() { Values = { [ModifierParam.EffectType] = (int)EffectId.DamageReduction, [ModifierParam.VfxType] = 1 } };
    private EnemyController _murrain = null!;
    private List<float> _damageReductions = [];
    private int _deadWickerCount;
    private int _frameCount;

    /// <summary>Images of the shield, from the strongest to the weakest.</summary>
    public List<SceneObject> ShieldImages { get; } = [];

    /// <summary>One lightning bolt for each wicker.</summary>
    public List<LineRenderer> Bolts { get; } = [];

    public bool IsUp => _wickers.Count > 0;

    /// <summary>Summons the wickers, and raises the shield.</summary>
    public void Summon(NonHeroSkillData info, List<float> damageReductions)
    {
        Reset();
        (_damageReductions, _deadWickerCount) = (damageReductions, 0);
        var (left, right) = Terrain.FindWalls(_murrain);
        for (var i = 1; i < ArenaSectionCount; i++) _freeBorders.Add(i);
        for (var i = 0; i < info.MinionCount && _freeBorders.Count > 0; i++)
        {
            var border = _freeBorders[RandNumber.Random(0, _freeBorders.Count)];
            _freeBorders.Remove(border);
            var position = _murrain.Position2D with { X = left + (right - left) * border / ArenaSectionCount };
            var wicker = _murrain.SpawnAlly((EnemyIdEnum)info.MinionId, _murrain.Level, position, countsForVictory: false);
            wicker.Stats.Health.ReplaceMax(_murrain.Stats.Health.Max * WickerHealthFraction);
            wicker.Died = () => OnWickerKilled(wicker);
            _wickers.Add(wicker);
        }
        this.InvokeAfter(ShieldDelaySeconds, UpdateShield);
    }

    protected override void OnCreated() => _murrain = Object.Get<EnemyController>()!;

    protected override void OnActivated() => Reset();

    protected override void OnEveryFrame()
    {
        if (_murrain.State.IsDead) Reset();
        // Auto-play has to attack the wickers first.
        _murrain.CanBeTargeted = !IsUp;
        var center = _murrain.SkeletonAnimation.Part("hips")!.Position + ShieldOffset * new Vector2(_murrain.Movement.FacingDirection, 1);
        foreach (var image in ShieldImages) image.Transform.Position = new Vector3(center, image.Transform.Position.Z);
        if (World.Time.Delta <= 0 || _frameCount++ % FramesPerBolt != 0) return;
        for (var i = 0; i < Bolts.Count; i++)
        {
            var isVisible = i < _wickers.Count && !_wickers[i].IsAppearing;
            Bolts[i].Object.ActiveSelf = isVisible;
            if (isVisible) DrawBolt(Bolts[i].Points, _wickers[i].SkeletonAnimation.Part("head")?.Tip ?? _wickers[i].HeadPosition, center);
        }
    }

    private static void DrawBolt(List<Vector2> bolt, Vector2 from, Vector2 to)
    {
        const int Segments = 12;
        bolt.Clear();
        for (var i = 0; i <= Segments; i++)
            bolt.Add(Vector2.Lerp(from, to, (float)i / Segments)
                + (i is 0 or Segments ? Vector2.Zero : new Vector2(RandNumber.Random(-BoltJitter, BoltJitter), RandNumber.Random(-BoltJitter, BoltJitter))));
    }

    private void OnWickerKilled(EnemyController wicker)
    {
        if (!_wickers.Remove(wicker)) return;
        _deadWickerCount++;
        UpdateShield();
    }

    private void UpdateShield()
    {
        for (var i = 0; i < ShieldImages.Count; i++) ShieldImages[i].ActiveSelf = IsUp && i == Math.Min(_deadWickerCount, ShieldImages.Count - 1);
        if (!IsUp) _murrain.EffectManager.ClearEffect(EffectId.DamageReduction);
        else
        {
            _shieldEffect.ReplaceValue(ModifierParam.Value, _damageReductions[Math.Min(_deadWickerCount, _damageReductions.Count - 1)]);
            _murrain.EffectManager.GetOrCreateEffect(EffectId.DamageReduction, _murrain.UnitGuid)!.ApplyEffect(_murrain, _shieldEffect);
        }
    }

    private void Reset()
    {
        _wickers.Clear();
        _freeBorders.Clear();
        foreach (var image in ShieldImages) image.ActiveSelf = false;
    }
}
