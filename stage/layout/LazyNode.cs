namespace Vantrel.Stage;

/// <summary>
/// Content that is only built when it is first visible, such as the other tabs of a page or the next pages of a pager.
/// </summary>
public sealed class LazyNode(Func<Node> build) : Node
{
    bool isBuilt;

    protected override void Arrange()
    {
        if (!isBuilt)
        {
            isBuilt = true;
            Add(build());
        }
        base.Arrange();
    }
}
