using System.Numerics;

namespace Eightfold;

/// <summary>What leaves a hero's hand at once.</summary>
public sealed class Shot
{
    public string Bullet { get; set; } = "";

    /// <summary>Seen where it leaves.</summary>
    public string Flash { get; set; } = "";

    /// <summary>The part of the figure whose tip it leaves.</summary>
    public string From { get; set; } = "weapon";

    /// <summary>Degrees down from straight ahead.</summary>
    public float Angle { get; set; }

    /// <summary>So many at once …</summary>
    public int Count { get; set; } = 1;

    /// <summary>… with so many degrees from one to the next.</summary>
    public float Spread { get; set; }

    public HitWeight Weight { get; set; } = HitWeight.Light;

    public bool IsPiercing { get; set; }

    /// <summary>The part of a skill whose numbers it has; below 0 those of the strike.</summary>
    public int Part { get; set; } = -1;

    internal void Fire(PlayerController hero, IDamage damage, int index, DamageSource source)
    {
        var tip = hero.SkeletonAnimation.Part(From)?.Tip ?? hero.Position2D + Vector2.UnitY;
        var (isLeft, color) = (hero.State.FlipChar, hero.Color);
        if (Flash != "") BattleFx.Instance.Play(Flash, tip, isLeft, color);
        for (var i = 0; i < Count; i++)
        {
            var angle = (Angle + Spread * (i - (Count - 1) / 2f)) * (MathF.PI / 180);
            var way = new Vector2(MathF.Cos(angle) * (isLeft ? -1 : 1), -MathF.Sin(angle));
            var bullet = BattleFx.Instance.Play(Bullet, tip, isLeft, color).Get<Bullet>()!;
            (bullet.IndexAttack, bullet.DamageSource, bullet.Weight, bullet.Color) = (Part < 0 ? index : Part, source, Weight, color);
            bullet.IsPiercing = IsPiercing;
            bullet.SetController(hero);
            bullet.SetDamage(damage);
            bullet.Move(way, isLeft);
        }
    }
}
