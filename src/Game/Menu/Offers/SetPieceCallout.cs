using System.Numerics;

namespace Eightfold;

/// <summary>Piece of an equipment set, with a line to the part of the hero's body where he wears it.</summary>
public sealed class SetPieceCallout : SceneComponent
{
    private Skeleton? _heroSkeleton;

    public EquipmentType Slot { get; set; }

    /// <summary>Names of skeleton parts. The line leads to the first one that the hero has.</summary>
    public string[] SkeletonParts { get; set; } = [];

    [FromTemplate] private ModuleItemReward Reward { get; set; } = null!;
    [FromTemplate] private Text PieceName { get; set; } = null!;
    [FromTemplate] private UiTransform Line { get; set; } = null!;
    [FromTemplate] private UiTransform LineEnd { get; set; } = null!;

    /// <param name="pieces">Pieces of the set. The one for this slot is shown; without one, the object is hidden.</param>
    internal void Show(IReadOnlyCollection<Resource> pieces, Skeleton heroSkeleton)
    {
        _heroSkeleton = heroSkeleton;
        var piece = pieces.FirstOrDefault(piece => ItemRecords.Find(piece.Type, piece.Id)?.Slot == Slot);
        // Only another piece plays the entrance animation.
        if (piece != Reward.Entry) Object.ActiveSelf = false;
        if (piece is null) return;
        Reward.InitData(piece, "", isClaimed: false);
        PieceName.Content = ItemTexts.GetName(piece.Type, piece.Id);
        Object.ActiveSelf = true;
    }

    protected override void OnCreated() => Reward.SetOnClick(RewardDetails.ShowDetailOfCell);

    /// <summary>Lets the line follow the hero's animation.</summary>
    protected override void OnEveryFrame()
    {
        SkeletonPart? part = null;
        foreach (var name in SkeletonParts) part ??= _heroSkeleton.OrNull()?.Part(name);
        (Line.Object.ActiveSelf, LineEnd.Object.ActiveSelf) = (part is not null, part is not null);
        if (part is null) return;
        var offset = Transform.InverseTransformPoint(new Vector3(part.Position, Transform.Position.Z)).AsVector2();
        LineEnd.AnchoredPosition = offset;
        Line.Size = Line.Size with { X = offset.Length() };
        Line.LocalEuler = new Vector3(0, 0, float.RadiansToDegrees(MathF.Atan2(offset.Y, offset.X)));
    }
}
