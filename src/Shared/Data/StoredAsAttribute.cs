namespace Eightfold;

/// <summary>Under this name a server keeps the record in every account. Players have it on their disks: it stays, however the class is called.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class StoredAsAttribute(string name) : Attribute
{
    public string Name => name;
}
