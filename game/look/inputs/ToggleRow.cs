namespace Vantrel.Look;

/// <summary>Toggles side by side, of which one is on. The keys come to that one, and from there to the others.</summary>
public class ToggleRow : Row
{
    protected override IEnumerable<Node> WithinKeys => Children.FirstOrDefault(child => child is Toggle { On: true }) is { } chosen ? [chosen] : Children;
}
