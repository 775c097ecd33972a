namespace Eightfold;

/// <summary>A value that is known by an id.</summary>
public readonly record struct DataWithId<T>(int Id, T Data);
