#include "View/Effect/SfxScreenFaderNode.h"

#include "Engine/Scene/Loop.h"
#include "View/Effect/SfxScreenFader.h"

COMPONENT(SfxScreenFaderNode)

void SfxScreenFaderNode::OnFrame() { SfxScreenFader::Get(m_layer).SetColorNow(m_color); }

// A copy that goes back to its pool has ended, too.
void SfxScreenFaderNode::OnDisabled()
{
    if (_endOp == SfxScreenFaderEnd::Transparent && !loop::IsQuitting())
        SfxScreenFader::Get(m_layer).SetColorNow({0, 0, 0, 0});
}
