namespace Eightfold;

/// <summary>
/// Name under which the server saves the record in every account. Players have it in their saved files, so it must stay
/// the same even if the class is renamed.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class StoredAsAttribute(string name) : Attribute
{
    public string Name => name;
}
