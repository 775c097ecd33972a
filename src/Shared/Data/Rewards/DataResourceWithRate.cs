namespace Eightfold;

/// <summary>A drop that comes more often the higher its rate.</summary>
public sealed class DataResourceWithRate : Resource, IGetRate
{
    public DataResourceWithRate() { }

    public DataResourceWithRate(Resource resource, float rate) : base(resource.Type, resource.Id, resource.Value) => Rate = rate;

    public float Rate { get; set; }

    public float GetRate() => Rate;
}
