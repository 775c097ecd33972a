using System.Numerics;

namespace Eightfold;

/// <summary>Effects of battles: short visual effects, floating numbers, blood, camera shake and hit pauses.</summary>
public sealed class BattleFx : SceneSingleton<BattleFx>
{
    /// <summary>Pause in frames, camera shake and effect template of each <see cref="HitWeight"/>.</summary>
    private static readonly (int Pause, ShakeStrength Shake, string Effect)[] HitEffects =
    [
        (4, ShakeStrength.VeryWeak, "effects/common/hit_light"),
        (6, ShakeStrength.Weak, "effects/common/hit"),
        (10, ShakeStrength.Strong, "effects/common/hit_heavy"),
    ];

    /// <summary>Maximum height above the ground from which blood leaves a stain.</summary>
    private const float MaxStainHeight = 4;

    /// <summary>Maximum height of a slope or step on which blood from below leaves a stain.</summary>
    private const float MaxStepHeight = 1.3f;

    /// <summary>Templates of the numbers, by <see cref="DamageNumberKind"/>.</summary>
    private static readonly string[] NumberTemplates =
    [
        "effects/common/number", "effects/common/number_magic", "effects/common/number_pure", "effects/common/number_critical",
        "effectgfx/number_tick", "effects/common/number_taken",
    ];

    private readonly List<Tilemap> _groundTilemaps = [];
    private HitPause _hitPause = null!;
    private ChromaticAberrationPulse _aberrationPulse = null!;

    /// <summary>Whether the player wants to see blood. The arena ignores this setting. The quality settings can hide blood everywhere.</summary>
    public static bool IsBloodShown => PlayerLocalData.Instance.ShowsBlood || ModeManager.Instance.CurrentMode == TypeMode.PVPMode;

    private static bool AreNumbersShown => BattleDetails.IsShown(BattleDetail.HpLostText);

    /// <summary>Templates that every battle needs. They are rasterised and pooled in advance.</summary>
    public List<Template> PreloadedEffects { get; } = [];

    /// <summary>Plays an effect at a position, optionally mirrored and tinted.</summary>
    public SceneObject Play(string effect, Vector2 position, bool isLeft = false, Color? color = null)
    {
        var instance = Spawn(effect, position, new Vector3(isLeft ? -1 : 1, 1, 1));
        if (color is { } tint && instance.Get<VisualEffect>() is { } component) component.Tint(tint);
        return instance;
    }

    /// <summary>Shows the trail of a melee attack. It grows behind the blade and moves with the attacker.</summary>
    public SceneObject ShowSlashTrail(string effect, Transform owner, bool isLeft, Color color, SkeletonPart? blade)
    {
        var trail = Play(effect, owner.Position.AsVector2(), isLeft, color);
        trail.Transform.SetParent(owner);
        if (trail.GetInChildren<SlashTrail>() is { } slashTrail) slashTrail.Blade = blade;
        return trail;
    }

    /// <summary>Shows the flash and sparks of a hit, without a pause or camera shake.</summary>
    public void ShowHit(HitWeight weight, Vector2 position, bool isLeft, Color color) => Play(HitEffects[(int)weight].Effect, position, isLeft, color);

    /// <summary>Shows the blood of a hit.</summary>
    /// <param name="isLeft">Whether the attack went to the left.</param>
    public void ShowHitBlood(Vector2 position, bool isLeft, bool isCritical)
    {
        if (IsBloodShown && BattleDetails.IsShown(BattleDetail.OnHitBlood))
            Play(isCritical ? "effects/common/blood_critical" : "effects/common/blood", position, isLeft);
    }

    /// <summary>Shows the blood when a unit dies.</summary>
    public void ShowDeathBlood(Vector2 position)
    {
        if (IsBloodShown && BattleDetails.IsShown(BattleDetail.ExplosionBlood)) Play("effects/common/blood_burst", position);
    }

    /// <summary>Leaves a bloodstain on the ground near a unit that was hit.</summary>
    /// <param name="position">Position of the unit that was hit.</param>
    /// <param name="isLeft">Whether the attack went to the left.</param>
    public void ShowStain(Vector2 position, bool isLeft)
    {
        var offset = (isLeft ? -1 : 1) * (0.2f + 1.6f * RandNumber.Cosmetic.NextSingle());
        ShowStain("effects/common/stain", position + new Vector2(offset, 0));
    }

    /// <summary>
    /// Leaves a stain on the ground below a position. Returns null if none is shown: blood is turned off, the limit is
    /// reached, the ground is too far down, or the position is inside a wall.
    /// </summary>
    [return: AliveOrNull]
    public GroundStain? ShowStain(string stain, Vector2 position)
    {
        if (!IsBloodShown || !BattleDetails.IsShown(BattleDetail.ExplosionBlood) || GroundStain.TotalCount >= GroundStain.MaxCount) return null;
        if (!Terrain.FindGround(position + new Vector2(0, MaxStepHeight), out var ground, MaxStepHeight + MaxStainHeight) || ground.Distance == 0) return null;
        if (_groundTilemaps.Count == 0) World.Scenes.FindAll(_groundTilemaps);
        var instance = Spawn(stain, ground.Point, Vector3.One).Get<GroundStain>()!;
        instance.LieOn(ground, _groundTilemaps);
        return instance;
    }

    /// <summary>Freezes the game for a few frames and shakes the camera. Each attack calls this at the moment that looks best.</summary>
    public void PauseAndShake(HitWeight weight)
    {
        var (pause, shake, _) = HitEffects[(int)weight];
        Shake(shake);
        _hitPause.Freeze(pause);
    }

    public void Shake(ShakeStrength strength)
    {
        if (World.Painter.MainCamera.OrNull()?.Object.Get<CameraRig>().OrNull() is not { } rig) return;
        rig.Shake(strength);
        if (strength is ShakeStrength.Normal or ShakeStrength.Strong or ShakeStrength.VeryStrong)
            _aberrationPulse.Begin(rig, strength == ShakeStrength.VeryStrong ? 0.74f : 0.53f);
    }

    /// <summary>Flashes the edges of the screen after a hit on one of the player's heroes.</summary>
    public void ShowHurtFlash()
    {
        if (Object.GetInChildren<HurtFlash>() is { } flash) flash.Begin();
    }

    /// <summary>Shows a damage number. If many are visible already, the damage is added to one of them.</summary>
    public void ShowNumber(int amount, Vector2 position, bool isLeft, DamageNumberKind kind)
    {
        if (!AreNumbersShown || DamageNumber.TryAddToNearest(amount, position, kind)) return;
        Spawn(NumberTemplates[(int)kind], position, Vector3.One).Get<DamageNumber>()!.Show(amount, isLeft ? -1 : 1, kind);
    }

    /// <inheritdoc cref="DamageNumber.ShowSum"/>
    public DamageNumber ShowHeal(float amount, Vector2 position, object owner) => ShowSum("effectgfx/number_heal", amount, position, owner);

    /// <inheritdoc cref="DamageNumber.ShowSum"/>
    public DamageNumber ShowSum(string effect, float amount, Vector2 position, object owner, Color? color = null)
    {
        var number = Spawn(effect, position, Vector3.One).Get<DamageNumber>()!;
        if (color is { } tint) number.Object.Get<WorldText>()!.Color = tint;
        number.ShowSum(amount, RandNumber.Cosmetic.NextSingle() - 0.5f, owner);
        return number;
    }

    /// <summary>Shows that an attack was dodged.</summary>
    public void ShowDodge(Vector2 position, bool isLeft) =>
        Spawn("effects/common/dodge", position, Vector3.One).Get<DamageNumber>()!.Show("dodge".Localize(), isLeft ? -1 : 1);

    /// <summary>Shows a floating word, such as the name of a status effect.</summary>
    public void ShowWord(string word, Vector2 position, Color color)
    {
        var instance = Spawn("effectgfx/word", position, Vector3.One);
        instance.Get<WorldText>()!.Color = color;
        instance.Get<DamageNumber>()!.Show(word, 0);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        (_hitPause, _aberrationPulse) = (Object.Add<HitPause>(), Object.Add<ChromaticAberrationPulse>());
        BattleSignals.EnemySpawned.Listen(this, static enemy =>
        {
            if (enemy.IsElite && !enemy.IsBoss) Spawn("effects/common/elite", enemy.Position2D, Vector3.One).Get<EliteMarker>()!.Follow(enemy);
        });
        foreach (var effect in PreloadedEffects) SmartPool.Instance.Preload(effect, 2);
    }

    private static SceneObject Spawn(string effect, Vector2 position, Vector3 scale)
    {
        var template = World.Assets.Template(effect) ?? throw new ArgumentException($"there is no effect \"{effect}\"");
        return SmartPool.Instance.Spawn(template, new Vector3(position, 0), Quaternion.Identity, scale);
    }
}
