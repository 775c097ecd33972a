namespace Eightfold;

/// <summary>What a part of a figure shows as long as nothing else is chosen for it.</summary>
public sealed class CustomSpinChar
{
    public string DefaultImg { get; set; } = "";

    public string TargetSlot { get; set; } = "";
}
