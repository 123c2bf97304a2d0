/*
 * Put attaches a listener to the window, which compares each click's pressed node with the card
 * before raising Clicked.
 */
namespace Twinsight.Framework.UI.Windows;

/// <summary>Reports clicks on a popup's window outside its card.</summary>
public sealed class OutsideClickListener : Component, IClickListener
{
    private readonly Node _card;

    private OutsideClickListener(Node card) => _card = card;

    public event Action? Clicked;

    public static OutsideClickListener Put(Node window, Component card)
    {
        window.Add(new InputCatcher());
        return window.Add(new OutsideClickListener(card.Node));
    }

    public void OnClick(Pointer pointer)
    {
        // Without a pressed node the check gives null, not true, so Clicked is raised too.
        if (pointer.PressedNode?.IsWithin(_card) != true) Clicked?.Invoke();
    }
}
