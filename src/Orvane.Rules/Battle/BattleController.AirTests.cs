using static Orvane.Rules.ModificatorEffectType;

namespace Orvane.Rules;

// Tests that the movement rules need: does a stack find hidden enemies, and are aircraft intercepted?
public partial class BattleController
{
    public static bool reconTest(QV_UnitStack? reconStack, QV_NationSide? reconSide, QV_Region? region)
    {
        if (reconStack is not { isEmpty: false } || reconSide == null || region == null || region.hasModificator(ReconCancel))
            return false;
        if (SharedData.debugMode && SharedData.reconAlwaysSuccess)
            return true;
        if (SharedData.debugMode && SharedData.reconNeverSuccess)
            return false;

        int handicap =
            (region.terrain?.reconModifier ?? 0)
            + (int)region.modificatorWith(ReconModifier).value()
            + (int)reconSide.getModificators().withEffect(ReconModifier).value()
            + handicapOf(reconStack)
            + handicapAgainst(region.unitsEnemy(reconSide, false).withHidden(), reconStack, region.domain);
        return SystemUtil.randomRange(0, SharedData.diceMaxValue) + handicap <= SharedData.reconTestHighLimitSuccesRsult;
    }

    static int handicapOf(QV_UnitStack recon)
    {
        var others = recon.withoutCategory(UnitCategoryType.Leader);
        int handicap = 0;
        if (recon.hasHelicopter())
            handicap--;
        if (recon.withCategory(UnitCategoryType.Leader).hasSearchBonus())
            handicap--;
        if (others.hasSearchBonus())
            handicap--;
        if (
            recon.mainMoveDomain == DomainType.Air
            && others.All(unit => unit.role is UnitRoleType.StrategicBomber or UnitRoleType.Transport)
        )
            handicap += 2;
        return handicap;
    }

    static int handicapAgainst(QV_UnitStack hidden, QV_UnitStack recon, DomainType domain)
    {
        hidden = hidden.withoutCategory(UnitCategoryType.Leader);
        int handicap = hidden.isStealth() ? 1 : 0;
        if (domain != DomainType.Sea)
            return handicap;
        if (hidden.isSubmarine())
            handicap++;
        if (recon.hasAntiSubmarine() && hidden.hasSubmarine())
            handicap--;
        return handicap;
    }

    public static bool airInterceptionTest(
        QV_UnitStack? interceptorStack,
        QV_UnitStack? interceptedStack,
        QV_NationSide? interceptor,
        QV_Region? region,
        bool isdestinationRegion,
        bool interceptorIsHosted
    )
    {
        if (interceptorStack is not { isEmpty: false } || interceptedStack is not { isEmpty: false })
            return false;
        if (interceptor == null || region == null || region.hasModificator(InterceptionCancel))
            return false;

        int handicap = 0;
        if (isdestinationRegion)
            handicap--;
        if (interceptor.hasRadar())
            handicap -= 3;
        if (jams(region) || Array.Exists(region.neighbours, jams))
            handicap -= 3;
        if (interceptorIsHosted)
            handicap++;
        if (interceptedStack.isStealth())
            handicap += 3;
        return SystemUtil.randomRange(0, SharedData.diceMaxValue) + handicap <= SharedData.interceptTestHightLimitSuccesRsult;

        bool jams(QV_Region near) => near.unitsAllied(interceptor, false).hasElectronicWarfare();
    }
}
