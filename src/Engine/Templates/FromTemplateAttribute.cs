namespace Eightfold.Engine;

/// <summary>
/// Lets a template fill a member that isn't public. One that holds an object or component must find it, unless it
/// may be null.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class FromTemplateAttribute : Attribute;
