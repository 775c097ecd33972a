namespace Eightfold;

/// <summary>A drop, and its weight in a random draw.</summary>
public sealed class DataResourceWithRate : Resource, IGetRate
{
    public DataResourceWithRate() { }

    public DataResourceWithRate(Resource resource, float rate) : base(resource.Type, resource.Id, resource.Value) => Rate = rate;

    public float Rate { get; set; }

    public float GetRate() => Rate;
}
