namespace Eightfold;

/// <summary>A value with its id.</summary>
public readonly record struct DataWithId<T>(int Id, T Data);
