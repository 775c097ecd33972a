using System.Numerics;

namespace Eightfold;

/// <summary>
/// Shield around the boss Murrain, fed by lightning from her minions, the wickers. It absorbs most of the damage, and
/// gets weaker with each wicker that dies.
/// </summary>
public sealed class MurrainWreath : SceneComponent
{
    /// <summary>Health of a wicker, as a fraction of Murrain's.</summary>
    private const float Health = 0.06f;

    /// <summary>Seconds from the summoning until the shield is up.</summary>
    private const float Rising = 1;

    /// <summary>The wickers appear at the inner borders between this number of equal sections of the arena.</summary>
    private const int Quarters = 4;

    /// <summary>Maximum random offset of the lightning's points in world units, and the number of frames for which it keeps a shape.</summary>
    private const float Zigzag = 0.35f;
    private const int Flicker = 3;

    /// <summary>Offset of the shield's centre from Murrain's hips, in her facing direction. The shield follows her leaps.</summary>
    private static readonly Vector2 Around = new(1.05f, 1.05f);

    private readonly List<EnemyController> _wickers = [];
    private readonly List<int> _free = [];
    private readonly EffectData _shield = new() { Statics = { [OptParamType.EffectType] = (int)EffectId.Boss5Shield, [OptParamType.VfxType] = 1 } };
    private EnemyController _murrain = null!;
    private List<float> _keeps = [];
    private int _lost;
    private int _frames;

    /// <summary>Images of the shield, from the strongest to the weakest.</summary>
    public List<SceneObject> Wreaths { get; } = [];

    /// <summary>One lightning bolt for each wicker.</summary>
    public List<LineRenderer> Bolts { get; } = [];

    public bool IsUp => _wickers.Count > 0;

    /// <summary>Summons the wickers, and raises the shield.</summary>
    public void Call(InfoSkill row, List<float> keeps)
    {
        Forget();
        (_keeps, _lost) = (keeps, 0);
        var (left, right) = Terrain.Walls(_murrain);
        for (var i = 1; i < Quarters; i++) _free.Add(i);
        for (var i = 0; i < row.SummonMinionNumber && _free.Count > 0; i++)
        {
            var quarter = _free[RandNumber.Random(0, _free.Count)];
            _free.Remove(quarter);
            var place = _murrain.Position2D with { X = left + (right - left) * quarter / Quarters };
            var wicker = _murrain.Bring((EnemyIdEnum)row.SummonMinionId, _murrain.Level, place, counts: false);
            wicker.Stat.Health.ChangeHealthTotal(_murrain.Stat.Health.Max * Health);
            wicker.OnDeadEvent = () => Lose(wicker);
            _wickers.Add(wicker);
        }
        this.StartDelayMethod(Rising, Protect);
    }

    protected override void OnCreated() => _murrain = Object.Get<EnemyController>()!;

    protected override void OnActivated() => Forget();

    protected override void OnEveryFrame()
    {
        if (_murrain.State.IsDead) Forget();
        // Auto-play has to attack the wickers first.
        _murrain.CanBeInSight = !IsUp;
        var middle = _murrain.SkeletonAnimation.Part("hips")!.Position + Around * new Vector2(_murrain.Movement.DirX, 1);
        foreach (var wreath in Wreaths) wreath.Transform.Position = new Vector3(middle, wreath.Transform.Position.Z);
        if (_frames++ % Flicker != 0) return;
        for (var i = 0; i < Bolts.Count; i++)
        {
            var isLit = i < _wickers.Count && !_wickers[i].IsShowTime;
            Bolts[i].Object.ActiveSelf = isLit;
            if (isLit) Strike(Bolts[i].Points, _wickers[i].SkeletonAnimation.Part("head")?.Tip ?? _wickers[i].Head, middle);
        }
    }

    private static void Strike(List<Vector2> bolt, Vector2 from, Vector2 to)
    {
        const int Parts = 12;
        bolt.Clear();
        for (var i = 0; i <= Parts; i++)
            bolt.Add(Vector2.Lerp(from, to, (float)i / Parts)
                + (i is 0 or Parts ? Vector2.Zero : new Vector2(RandNumber.Random(-Zigzag, Zigzag), RandNumber.Random(-Zigzag, Zigzag))));
    }

    private void Lose(EnemyController wicker)
    {
        if (!_wickers.Remove(wicker)) return;
        _lost++;
        Protect();
    }

    private void Protect()
    {
        for (var i = 0; i < Wreaths.Count; i++) Wreaths[i].ActiveSelf = IsUp && i == Math.Min(_lost, Wreaths.Count - 1);
        if (!IsUp) _murrain.EffectManager.ClearEffect(EffectId.Boss5Shield);
        else
        {
            _shield.ReplaceValue(OptParamType.Value, _keeps[Math.Min(_lost, _keeps.Count - 1)]);
            _murrain.EffectManager.GetOrCreateEffect(EffectId.Boss5Shield, _murrain.UnitGuid)!.ApplyEffect(_murrain, _shield);
        }
    }

    private void Forget()
    {
        _wickers.Clear();
        _free.Clear();
        foreach (var wreath in Wreaths) wreath.ActiveSelf = false;
    }
}
