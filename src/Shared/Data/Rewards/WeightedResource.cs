namespace Eightfold;

/// <summary>A drop, and its weight in a random draw.</summary>
public sealed class WeightedResource : Resource, IWeighted
{
    public WeightedResource() { }

    public WeightedResource(Resource resource, float rate) : base(resource.Type, resource.Id, resource.Value) => Weight = rate;

    public float Weight { get; set; }

    public float GetWeight() => Weight;
}
