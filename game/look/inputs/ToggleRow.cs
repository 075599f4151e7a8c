namespace Vantrel.Look;

/// <summary>Toggles side by side, of which one is on. Keyboard focus enters the row at that one.</summary>
public class ToggleRow : Row
{
    protected override IEnumerable<Node> WithinKeys => Children.FirstOrDefault(child => child is Toggle { On: true }) is { } chosen ? [chosen] : Children;
}
