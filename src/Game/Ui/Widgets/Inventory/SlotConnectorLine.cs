/*
 * Stretches and turns a thin rectangle so that it spans from the slot's edge to a body part.
 * ConnectTo stores both ends and places the line; each late frame places it again.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Line from an equipment slot to the part of the hero's body where the item is worn.</summary>
public sealed class SlotConnectorLine : SceneComponent
{
    private const float Width = 3;

    /// <summary>
    /// ConnectTo throws for a slot type that has no entry here.
    /// </summary>
    private static readonly Dictionary<EquipmentType, string> BodyParts = new()
    {
        [EquipmentType.Weapon] = "handFront", [EquipmentType.Helm] = "head", [EquipmentType.Armor] = "chest", [EquipmentType.Boots] = "footFront",
        [EquipmentType.Capes] = "scarf1", [EquipmentType.Amulet] = "neck", [EquipmentType.Rings] = "handBack", [EquipmentType.Skin] = "hips",
    };

    private UiTransform _slot = null!;
    private string _bodyPart = "";

    [FromTemplate] private Skeleton Hero { get; set; } = null!;

    /// <summary>Shows the line for this slot. It follows the hero's animation.</summary>
    public void ConnectTo(ModuleItemSlotEquipment target)
    {
        (_slot, _bodyPart) = (target.Rect, BodyParts[target.SlotType]);
        Object.ActiveSelf = true;
        Follow();
    }

    protected override void OnLateFrame() => Follow();

    private void Follow()
    {
        // If the skeleton doesn't have the part, the line keeps its last place.
        if (Hero.Part(_bodyPart) is not { } part) return;
        var area = _slot.Area.Transformed(_slot.ToWorld2D);
        var body = part.Position;
        // Starts at the side facing the body: for a slot from x 100 to 180, a body part at 400
        // gives 180, one at 50 gives 100. Both ends are converted to the parent's space, which
        // LocalPosition uses.
        var (start, end) = (ToLocal(new Vector2(body.X > area.Center.X ? area.Max.X : area.Min.X, area.Center.Y)), ToLocal(body));
        Rect.LocalPosition = new Vector3(start, 0);
        Rect.SizeDelta = new Vector2(Vector2.Distance(start, end), Width);
        Rect.LocalEuler = new Vector3(0, 0, float.RadiansToDegrees(MathF.Atan2(end.Y - start.Y, end.X - start.X)));
    }

    private Vector2 ToLocal(Vector2 target) => Rect.Parent!.InverseTransformPoint(new Vector3(target, 0)).AsVector2();
}
