using System.Numerics;

namespace Eightfold;

/// <summary>Performance test: a spiral galaxy of stars, each a scene object with its own sprite.</summary>
public sealed class Galaxy : SceneComponent
{
    private const int ArmCount = 2;
    private const float ArmTwist = 7;

    public int StarCount { get; set; } = 20_000;

    public float Radius { get; set; } = 9;

    public Sprite? Star { get; set; }

    /// <summary>Colours of the stars, from the centre to the edge.</summary>
    public Gradient Colors { get; set; } = null!;

    protected override void OnCreated()
    {
        var random = new Random(8);
        for (var i = 0; i < StarCount; i++)
        {
            var distance = -MathF.Log(1 - 0.95f * random.NextSingle()) / 3;
            var (sin, cos) = MathF.SinCos(i % ArmCount * MathF.Tau / ArmCount + distance * ArmTwist);
            var position = new Vector2(cos, sin) * distance * Radius + new Vector2(GetRandomOffset(random), GetRandomOffset(random));
            var size = 0.05f + 0.12f * MathF.Pow(random.NextSingle(), 6);
            var color = Colors.At(distance + random.NextSingle() * 0.2f);

            var star = new SceneObject("star", Transform);
            star.Transform.LocalPosition = new Vector3(position, 0);
            star.Add<SpriteRenderer>(sprite => (sprite.Sprite, sprite.Size, sprite.Color, sprite.Additive) = (Star, new Vector2(size), color, true));
        }
    }

    /// <summary>Random distance of a star from its spiral arm. Small distances are more likely.</summary>
    private static float GetRandomOffset(Random random) =>
        (random.NextSingle() + random.NextSingle() + random.NextSingle() + random.NextSingle() - 2) * 1.3f;
}
