using System.Numerics;

namespace Eightfold;

/// <summary>Piece of an equipment set, with a line to the part of the hero's body where he wears it.</summary>
public sealed class SetPiece : SceneComponent
{
    private Skeleton? _wearer;

    public EquipmentType Place { get; set; }

    /// <summary>Names of skeleton parts. The line leads to the first one that the hero has.</summary>
    public string[] Parts { get; set; } = [];

    [FromTemplate] private ModuleItemReward Reward { get; set; } = null!;
    [FromTemplate] private Text PieceName { get; set; } = null!;
    [FromTemplate] private UiTransform Thread { get; set; } = null!;
    [FromTemplate] private UiTransform End { get; set; } = null!;

    /// <param name="pieces">Pieces of the set. The one for this slot is shown; without one, the object is hidden.</param>
    internal void Show(IReadOnlyCollection<Resource> pieces, Skeleton wearer)
    {
        _wearer = wearer;
        Object.ActiveSelf = false;
        foreach (var piece in pieces)
            if (ItemRecords.Find(piece.Type, piece.Id)?.Slot == Place)
            {
                Reward.InitData(piece, "", isClaimed: false);
                PieceName.Content = ThingTexts.GetLocalizeFromType(piece.Type, piece.Id);
                Object.ActiveSelf = true;
            }
    }

    protected override void OnCreated() => Reward.SetOnClick(RewardDetails.OnClickReward);

    /// <summary>Lets the line follow the hero's animation.</summary>
    protected override void OnEveryFrame()
    {
        SkeletonPart? part = null;
        foreach (var name in Parts) part ??= _wearer.OrNull()?.Part(name);
        (Thread.Object.ActiveSelf, End.Object.ActiveSelf) = (part is not null, part is not null);
        if (part is null) return;
        var way = Transform.InverseTransformPoint(new Vector3(part.Position, Transform.Position.Z)).AsVector2();
        End.AnchoredPosition = way;
        Thread.Size = Thread.Size with { X = way.Length() };
        Thread.LocalEuler = new Vector3(0, 0, float.RadiansToDegrees(MathF.Atan2(way.Y, way.X)));
    }
}
