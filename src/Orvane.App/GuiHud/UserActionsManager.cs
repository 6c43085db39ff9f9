namespace Orvane.App;

/// <summary>Reports actions of the player at this device, such as moving a stack. The lessons of the tutorial wait for them.</summary>
sealed class UserActionsManager
{
    public event Action<UserActionEventType, object?[]>? onUserActionEvent;

    public void onStackMoved(QV_UnitStack? stack, QV_Region? arrivalRegion)
    {
        if (stack is { isEmpty: false } && arrivalRegion != null)
            onUserActionEvent?.Invoke(UserActionEventType.UnitMoved, [stack, arrivalRegion]);
    }

    public void onUnitPurchased(QV_Unit? unit)
    {
        if (unit != null)
            onUserActionEvent?.Invoke(UserActionEventType.UnitPurchased, [unit]);
    }

    public void onCardPlayed(QV_Card? card)
    {
        if (card != null)
            onUserActionEvent?.Invoke(UserActionEventType.CardPlayed, [card]);
    }

    public void onCardPurchased() => onUserActionEvent?.Invoke(UserActionEventType.CardPurchased, []);

    public void onReplacementPurchased() => onUserActionEvent?.Invoke(UserActionEventType.ReplacementPurchased, []);
}
