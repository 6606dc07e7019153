/*
 * Compares the main connection's average response time with one limit per bar in each frame: at
 * 0.35 seconds the first two bars show, at 0.5 none.
 */
#include "View/GUI/Dashboard/AntennaCtrl.h"

#include "Engine/Ui/UILabel.h"
#include "Framework/Text/Format.h"
#include "Net/NetManager.h"
#include "Net/Networks.h"

COMPONENT(AntennaCtrl)

void AntennaCtrl::OnFrame()
{
    static constexpr float slowest[] = {0.5f, 0.4f, 0.3f, 0.2f};    // seconds
    const NetManager* network = Networks::netManagers[int(NetworkIndex::Main)];
    // Without a manager the time counts as 0, which shows every bar.
    const float seconds = network ? network->averageResponseTime : 0;
    for (size_t i = 0; i < std::min(_bars.size(), std::size(slowest)); i++)
        _bars[i]->SetActive(seconds < slowest[i]);
    labelForDebug->SetText(Format("{0:N2}", seconds));
}
