/*
 * Writes one text line for each visible tinted component and each enabled collider below a root.
 * Positions are relative to the root, so two objects at different places can give equal texts.
 */
namespace Eightfold.Tests;

/// <summary>Describes what is visible of an object, and what can hit, to compare a reused object with a new one.</summary>
internal static class Appearance
{
    public static string Describe(SceneObject root)
    {
        var parts = new List<SceneComponent>();
        root.GetAllInChildren(parts);
        // Nearly transparent parts and disabled colliders become empty lines, which are dropped.
        // Rounding hides tiny differences: an alpha of 0.04 is written as 0.0.
        return string.Join('\n', parts.Select(part => part.OrNull() switch
        {
            ITinted { Color.A: > 0.01f } tinted => $"{Place(part)} in {tinted.Color.R:0.0} {tinted.Color.G:0.0} {tinted.Color.B:0.0} {tinted.Color.A:0.0}",
            Collider { Enabled: true } hitbox => $"{Place(part)} hits within {hitbox.Bounds.Width:0.0} {hitbox.Bounds.Height:0.0}",
            _ => "",
        }).Where(line => line != ""));

        string Place(SceneComponent part)
        {
            var (toWorld, origin) = (part.Transform.ToWorld2D, root.Transform.Position);
            return $"{part.GetType().Name} of {part.Name} at {toWorld.M31 - origin.X:0} {toWorld.M32 - origin.Y:0}, "
                + $"with axes {toWorld.M11:0.0} {toWorld.M12:0.0} and {toWorld.M21:0.0} {toWorld.M22:0.0}";
        }
    }
}
