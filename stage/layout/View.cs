using System.Reflection;

namespace Vantrel.Stage;

/// <summary>
/// What is there, and how it looks: the parts that a controller needs are typed fields, the rest is layout. A part's
/// name in the tree is the name of its field unless it has been given another, so that tutorials and links can find it.
/// </summary>
public abstract class View : Node
{
    static readonly Dictionary<Type, FieldInfo[]> parts = [];

    Signal shown = new();

    protected abstract Node Build();

    /// <summary>Whoever decides what happens in the view.</summary>
    public object? Controller { get; set; }

    /// <summary>Called when the view is gone for good.</summary>
    public Action? Ended { get; set; }

    /// <summary>Goes on at once while the view is seen, otherwise when it is seen again.</summary>
    public Wait UntilShown() => shown.Wait();

    protected override void OnStart()
    {
        NameParts();
        Add(Build());
    }

    protected override void OnShown() => shown.Set();

    protected override void OnHidden() => shown = new();

    protected override void OnDestroy() => Ended?.Invoke();

    void NameParts()
    {
        FieldInfo[] fields;
        lock (parts)
        {
            if (!parts.TryGetValue(GetType(), out fields!))
                parts[GetType()] = fields = [.. GetType().GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
                    .Where(field => field.FieldType.IsAssignableTo(typeof(Node)))];
        }
        foreach (var field in fields)
            if (field.GetValue(this) is Node part && !part.Named) part.Name = field.Name;
    }
}
