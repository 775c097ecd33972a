namespace Eightfold.Engine;

/// <summary>
/// Allows templates to set a member that isn't public. If it refers to an object or component, the template must
/// contain a match, unless the member is nullable.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class FromTemplateAttribute : Attribute;
