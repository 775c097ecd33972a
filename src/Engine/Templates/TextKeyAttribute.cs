namespace Eightfold.Engine;

/// <summary>Marks a text member that holds a key of <see cref="Localization"/>. The content checks report missing keys.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class TextKeyAttribute : Attribute;
