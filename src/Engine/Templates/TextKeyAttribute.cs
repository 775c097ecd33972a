namespace Eightfold.Engine;

/// <summary>The text member holds a key of <see cref="Wording"/>: the check of all content asks whether it exists.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class TextKeyAttribute : Attribute;
