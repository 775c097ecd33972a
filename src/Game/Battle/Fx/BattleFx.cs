using System.Numerics;

namespace Eightfold;

/// <summary>Effects of fights: short visual effects, floating numbers, blood, camera shake and hit pauses.</summary>
public sealed class BattleFx : SingletonMono<BattleFx>
{
    /// <summary>Pause in frames, camera shake and effect template of each <see cref="HitWeight"/>.</summary>
    private static readonly (int Pause, ShakeStrength Shake, string Effect)[] Hits =
    [
        (4, ShakeStrength.SuperEasy, "effects/common/hit_light"),
        (6, ShakeStrength.Easy, "effects/common/hit"),
        (10, ShakeStrength.Medium, "effects/common/hit_heavy"),
    ];

    /// <summary>Maximum height above the ground from which blood leaves a stain.</summary>
    private const float HighestWound = 4;

    /// <summary>Templates of the numbers, by <see cref="NumberKind"/>.</summary>
    private static readonly string[] Numbers =
    [
        "effects/common/number", "effects/common/number_magic", "effects/common/number_pure", "effects/common/number_critical",
        "effectgfx/number_tick", "effects/common/number_taken",
    ];

    private readonly List<Tilemap> _ground = [];
    private HitPause _pause = null!;
    private FringePulse _fringe = null!;

    /// <summary>Whether blood is shown. The player can turn it off, except in the arena.</summary>
    public static bool IsBloody => PlayerLocalData.Instance.IsTurnOnBloodEff || ModeManager.Instance.CurrentModePlay == TypeMode.PVPMode;

    private static bool HasNumbers => BattleDetails.Has(BattleDetail.HpLostText);

    /// <summary>Templates that every battle needs. They are rasterised and pooled in advance.</summary>
    public List<Template> Ready { get; } = [];

    /// <summary>Plays an effect at a position, mirrored for a unit that faces left, and in the colour of the unit that causes it.</summary>
    public SceneObject Play(string effect, Vector2 place, bool isLeft = false, Color? color = null)
    {
        var shown = Take(effect, place, new Vector3(isLeft ? -1 : 1, 1, 1));
        if (color is { } own && shown.Get<Effect>() is { } played) played.Paint(own);
        return shown;
    }

    /// <summary>Shows the trail of a melee attack. It grows behind the blade and moves with the attacker.</summary>
    public SceneObject Slash(string effect, Transform owner, bool isLeft, Color color, SkeletonPart? blade)
    {
        var track = Play(effect, owner.Position.AsVector2(), isLeft, color);
        track.Transform.SetParent(owner);
        if (track.GetInChildren<Slash>() is { } slash) slash.Blade = blade;
        return track;
    }

    /// <summary>Shows the flash and sparks of a hit, without a pause or camera shake.</summary>
    public void Hit(HitWeight weight, Vector2 place, bool isLeft, Color color) => Play(Hits[(int)weight].Effect, place, isLeft, color);

    /// <summary>Shows the blood of a hit.</summary>
    /// <param name="isLeft">Whether the attack went to the left.</param>
    public void Bleed(Vector2 place, bool isLeft, bool isCritical)
    {
        if (IsBloody && BattleDetails.Has(BattleDetail.OnHitBlood)) Play(isCritical ? "effects/common/blood_critical" : "effects/common/blood", place, isLeft);
    }

    /// <summary>Shows the blood when a unit dies.</summary>
    public void Burst(Vector2 place)
    {
        if (IsBloody && BattleDetails.Has(BattleDetail.ExplosionBlood)) Play("effects/common/blood_burst", place);
    }

    /// <summary>Leaves a bloodstain on the ground near a unit that was hit.</summary>
    /// <param name="place">Position of the unit that was hit.</param>
    /// <param name="isLeft">Whether the attack went to the left.</param>
    public void ShowStain(Vector2 place, bool isLeft)
    {
        var way = (isLeft ? -1 : 1) * (0.2f + 1.6f * RandNumber.Cosmetic.NextSingle());
        ShowStain("effects/common/stain", place + new Vector2(way, 0));
    }

    /// <summary>
    /// Leaves a stain on the ground below a position. Returns null if none is shown: blood is turned off, the limit is
    /// reached, or the ground is too far down.
    /// </summary>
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

    /// <summary>Freezes the game for a few frames and shakes the camera. Each attack calls this at the moment that looks best.</summary>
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

    /// <summary>Flashes the edges of the screen after a hit on one of the player's heroes.</summary>
    public void GetHurtPlayer()
    {
        if (Object.GetInChildren<HurtFlash>() is { } flash) flash.Begin();
    }

    /// <summary>Shows a damage number. If many are visible already, the damage is added to one of them.</summary>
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

    /// <summary>Shows that an attack was dodged.</summary>
    public void ShowDodge(Vector2 place, bool isLeft) =>
        Take("effects/common/dodge", place, Vector3.One).Get<DamageNumber>()!.Show("dodge".Localize(), isLeft ? -1 : 1);

    /// <summary>Shows a floating word, such as the name of a status effect.</summary>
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
