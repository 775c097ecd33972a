using System.Numerics;

namespace Eightfold;

/// <summary>Everything that is seen and felt when units fight: short effects, numbers, and the weight of a hit.</summary>
public sealed class BattleFx : SingletonMono<BattleFx>
{
    /// <summary>Frames to stand still, and what else goes with a hit of each weight.</summary>
    private static readonly (int Pause, ShakeStrength Shake, string Effect)[] Hits =
    [
        (4, ShakeStrength.SuperEasy, "effects/common/hit_light"),
        (6, ShakeStrength.Easy, "effects/common/hit"),
        (10, ShakeStrength.Medium, "effects/common/hit_heavy"),
    ];

    /// <summary>From higher up nothing reaches the ground in one piece.</summary>
    private const float HighestWound = 4;

    /// <summary>By <see cref="NumberKind"/>.</summary>
    private static readonly string[] Numbers =
    [
        "effects/common/number", "effects/common/number_magic", "effects/common/number_pure", "effects/common/number_critical",
        "effectgfx/number_tick", "effects/common/number_taken",
    ];

    private readonly List<Tilemap> _ground = [];
    private HitPause _pause = null!;
    private FringePulse _fringe = null!;

    /// <summary>Only for those who want to see blood; in the arena it is a part of the fight.</summary>
    public static bool IsBloody => PlayerLocalData.Instance.IsTurnOnBloodEff || ModeManager.Instance.CurrentModePlay == TypeMode.PVPMode;

    private static bool HasNumbers => BattleDetails.Has(BattleDetail.HpLostText);

    /// <summary>What every fight shows: painted and copied before the first blow.</summary>
    public List<Template> Ready { get; } = [];

    /// <summary>Plays a template at a place, mirrored for whoever looks left, in the colour of whoever causes it.</summary>
    public SceneObject Play(string effect, Vector2 place, bool isLeft = false, Color? color = null)
    {
        var shown = Take(effect, place, new Vector3(isLeft ? -1 : 1, 1, 1));
        if (color is { } own && shown.Get<Effect>() is { } played) played.Paint(own);
        return shown;
    }

    /// <summary>The track of a blow; it grows behind the blade and goes where its owner goes.</summary>
    public SceneObject Slash(string effect, Transform owner, bool isLeft, Color color, SkeletonPart? blade)
    {
        var track = Play(effect, owner.Position.AsVector2(), isLeft, color);
        track.Transform.SetParent(owner);
        if (track.GetInChildren<Slash>() is { } slash) slash.Blade = blade;
        return track;
    }

    /// <summary>Flash and sparks alone.</summary>
    public void Hit(HitWeight weight, Vector2 place, bool isLeft, Color color) => Play(Hits[(int)weight].Effect, place, isLeft, color);

    /// <summary>What flies out of a wound.</summary>
    /// <param name="isLeft">The way of the blow.</param>
    public void Bleed(Vector2 place, bool isLeft, bool isCritical)
    {
        if (IsBloody && BattleDetails.Has(BattleDetail.OnHitBlood)) Play(isCritical ? "effects/common/blood_critical" : "effects/common/blood", place, isLeft);
    }

    /// <summary>What flies out of who falls for good.</summary>
    public void Burst(Vector2 place)
    {
        if (IsBloody && BattleDetails.Has(BattleDetail.ExplosionBlood)) Play("effects/common/blood_burst", place);
    }

    /// <summary>What a wound leaves on the ground.</summary>
    /// <param name="place">Of the one who bleeds.</param>
    /// <param name="isLeft">The way of the blow.</param>
    public void ShowStain(Vector2 place, bool isLeft)
    {
        var way = (isLeft ? -1 : 1) * (0.2f + 1.6f * RandNumber.Cosmetic.NextSingle());
        ShowStain("effects/common/stain", place + new Vector2(way, 0));
    }

    /// <summary>On the ground below that place; null where none is shown.</summary>
    [return: AliveOrNull]
    public StainHandler? ShowStain(string stain, Vector2 place)
    {
        if (!IsBloody || !BattleDetails.Has(BattleDetail.ExplosionBlood) || StainHandler.TotalCount >= StainHandler.MaxCount) return null;
        if (!Terrain.FindGround(place + new Vector2(0, 0.5f), out var ground, HighestWound)) return null;
        if (_ground.Count == 0) World.Scenes.FindAll(_ground);
        var shown = Take(stain, ground.Point, Vector3.One).Get<StainHandler>()!;
        shown.LieOn(_ground);
        return shown;
    }

    /// <summary>The moment in which all stands still for a hit. Each blow has its own, where it looks best.</summary>
    public void Stop(HitWeight weight)
    {
        var (pause, shake, _) = Hits[(int)weight];
        Shake(shake);
        _pause.Hold(pause);
    }

    public void Shake(ShakeStrength strength)
    {
        if (World.Painter.MainCamera.OrNull()?.Object.Get<CameraRig>().OrNull() is not { } rig) return;
        rig.Shake(strength);
        if (strength is ShakeStrength.Normal or ShakeStrength.Medium or ShakeStrength.Hard) _fringe.Begin(rig, strength == ShakeStrength.Hard ? 0.74f : 0.53f);
    }

    /// <summary>The screen flashes for a hero who is hit.</summary>
    public void GetHurtPlayer()
    {
        if (Object.GetInChildren<HurtFlash>() is { } flash) flash.Begin();
    }

    /// <summary>In a crowd, what is dealt adds up in the numbers that are there already.</summary>
    public void ShowNumber(int amount, Vector2 place, bool isLeft, NumberKind kind)
    {
        if (!HasNumbers || DamageNumber.Join(amount, place, kind)) return;
        Take(Numbers[(int)kind], place, Vector3.One).Get<DamageNumber>()!.Show(amount, isLeft ? -1 : 1, kind);
    }

    /// <inheritdoc cref="DamageNumber.ShowSum"/>
    public DamageNumber ShowHeal(float amount, Vector2 place, object owner) => ShowSum("effectgfx/number_heal", amount, place, owner);

    /// <inheritdoc cref="DamageNumber.ShowSum"/>
    public DamageNumber ShowSum(string look, float amount, Vector2 place, object owner, Color? color = null)
    {
        var number = Take(look, place, Vector3.One).Get<DamageNumber>()!;
        if (color is { } own) number.Object.Get<WorldText>()!.Color = own;
        number.ShowSum(amount, RandNumber.Cosmetic.NextSingle() - 0.5f, owner);
        return number;
    }

    /// <summary>A blow was dodged.</summary>
    public void ShowDodge(Vector2 place, bool isLeft) =>
        Take("effects/common/dodge", place, Vector3.One).Get<DamageNumber>()!.Show("dodge".Localize(), isLeft ? -1 : 1);

    /// <summary>What has come over a unit.</summary>
    public void ShowWord(string word, Vector2 place, Color color)
    {
        var shown = Take("effectgfx/word", place, Vector3.One);
        shown.Get<WorldText>()!.Color = color;
        shown.Get<DamageNumber>()!.Show(word, 0);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        (_pause, _fringe) = (Object.Add<HitPause>(), Object.Add<FringePulse>());
        BattleSignals.SpawnEnemy.Listen(this, static enemy =>
        {
            if (enemy.IsSpecial && !enemy.IsBoss) Take("effects/common/elite", enemy.Position2D, Vector3.One).Get<EliteMark>()!.Follow(enemy);
        });
        foreach (var effect in Ready) SmartPool.Instance.Preload(effect, 2);
    }

    private static SceneObject Take(string effect, Vector2 place, Vector3 scale)
    {
        var template = World.Assets.Template(effect) ?? throw new ArgumentException($"there is no effect \"{effect}\"");
        return SmartPool.Instance.Spawn(template, new Vector3(place, 0), Quaternion.Identity, scale);
    }
}
