namespace Vantrel.Stage;

/// <summary>Shows one of its children at a time, such as the contents of the selected tab.</summary>
public class ContentSwitcher : Node
{
    const float Fade = .16f;

    public int SelectedIndex { get; private set; }

    public void Show(int number)
    {
        if (number == SelectedIndex || number < 0 || number >= Children.Count)
            return;
        SelectedIndex = number;
        HideOthers();
        Children[number].Alpha = 0;
        Children[number].FadeTo(1, Fade);
    }

    void HideOthers()
    {
        for (int i = 0; i < Children.Count; i++)
            Children[i].Active = i == SelectedIndex;
    }

    protected override void OnStart() => HideOthers();

    protected override void Arrange()
    {
        HideOthers();
        base.Arrange();
    }
}
