namespace Vantrel.Look;

/// <summary>Toggles side by side, of which one is on. Keyboard focus enters the row at that one.</summary>
public class ToggleRow : Row
{
    protected override IEnumerable<Node> ReachableChildren =>
        Children.FirstOrDefault(child => child is Toggle { IsOn: true }) is { } chosen ? [chosen] : Children;
}
