namespace Vantrel.Stage;

/// <summary>Shows one of its children at a time, such as the contents of the selected tab.</summary>
public class ContentSwitcher : Node
{
    const float FadeSeconds = .16f;

    public int SelectedIndex { get; private set; }

    public void Show(int index)
    {
        if (index == SelectedIndex || index < 0 || index >= Children.Count)
            return;
        SelectedIndex = index;
        ActivateSelectedChild();
        Children[index].Alpha = 0;
        Children[index].FadeTo(1, FadeSeconds);
    }

    void ActivateSelectedChild()
    {
        for (int i = 0; i < Children.Count; i++)
            Children[i].Active = i == SelectedIndex;
    }

    protected override void OnStart() => ActivateSelectedChild();

    protected override void Arrange()
    {
        ActivateSelectedChild();
        base.Arrange();
    }
}
